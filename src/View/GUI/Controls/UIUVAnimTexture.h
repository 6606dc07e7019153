#pragma once
#include "Engine/Ui/UITexture.h"

// A repeating texture that runs on for ever. It shows upside down, so that a positive speed moves it right and up.
class UIUVAnimTexture : public UITexture {
public:
    Vec2 GetUvSpeed() const { return m_uvSpeed; }
    void SetUvSpeed(Vec2 speed);    // repeats a second
    void OnUpdateWidget() override;

private:
    void FillPiece(UIGeometry& geometry, const Piece& piece) override;

    Vec2 m_uvSpeed, m_uvPos;
    FIELDS_ON(UIUVAnimTexture, UITexture, m_uvSpeed)
};
