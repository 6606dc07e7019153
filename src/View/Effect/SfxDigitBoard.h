#pragma once
#include "Engine/Draw/Atlas.h"
#include "Engine/Ui/UIWidget.h"

// A whole number in pictures of digits, which may count up to it.
class SfxDigitBoard : public UIWidget {
public:
    int64_t GetNumber() const { return m_isMinus ? -m_number : m_number; }
    void CountTo(int64_t num);      // when it is a board that counts; others show it at once
    void SetNumber(int64_t num);    // without counting
    void SetNumberWindingWithSpeed(int64_t num, float unitsPerSecond);
    void SetNumberWinding(int64_t num, float seconds);
    void SetNumberWindingSmart(int64_t num, float secondsPerUnit, float maxSeconds);
    bool IsEndWinding() const { return m_number == GetShown(); }

    void SetWindingMode(bool isOn);
    void SetStartFromZero(bool isOn) { m_startFromZero = isOn; }    // else it goes on from the number before
    void SetWindingSpeed(float unitsPerSecond) { m_windingSpeed = unitsPerSecond; }
    void SetWindingDelayTime(float seconds) { m_windingDelayTime = seconds; }
    void SetAtlas(std::string name);
    void SetDigitSpriteNamePrefix(std::string prefix);
    void SetCaptionSpriteName(std::string name);    // before the digits; empty or "None": nothing
    void SetGap(float gap);

    const std::string& GetWindingAudioClip() const { return m_windingAudioClip; }
    void SetWindingAudioClip(std::string path) { m_windingAudioClip = std::move(path); }
    void StopAudio() {}                                 // it counts in silence
    std::vector<std::string> GetSpriteNames() const;    // in the order of drawing

    TextureRef GetTexture() const override { return _atlas ? _atlas->texture : nullptr; }
    void OnFill(UIGeometry& geometry) override;
    void OnCreated() override;
    void OnFrame() override;

private:
    void Take(int64_t num);
    void Rebuild();
    int64_t GetShown() const { return m_isWindingMode ? int64_t(m_windingNumber) : m_number; }

    int64_t m_number = 0;    // without its sign
    bool m_isMinus = false;
    bool m_isWindingMode = false, m_startFromZero = true;
    float m_windingSpeed = 1, m_windingDelayTime = 0;    // units a second; seconds before it begins
    std::string _atlasName = "Common", m_digitSpriteNamePrefix, m_captionSpriteName;
    std::string m_windingAudioClip;    // of its counting
    float m_gap = 0;                   // before each picture but the first, as a share of its width

    double m_windingNumber = 0;
    float m_localTime = 0;
    std::shared_ptr<Atlas> _atlas;
    std::vector<const SpriteData*> m_sprites;
    FIELDS_ON(SfxDigitBoard, UIWidget, m_number, m_isWindingMode, m_startFromZero, m_windingSpeed, m_windingDelayTime, _atlasName,
        m_digitSpriteNamePrefix, m_captionSpriteName, m_windingAudioClip, m_gap)
};
