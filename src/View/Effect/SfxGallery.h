#pragma once
#include "DB/BattleVocabulary.h"
#include "View/Effect/Sfx.h"

// Plays the effects of the content beside a figure each, again and again, page after page:  --scene Effects
class SfxGallery : public Component {
public:
    // Where one belongs that does not play at the figure's feet.
    struct Site {
        std::string sfx;
        AttachmentSite site{};
        FIELDS(Site, sfx, site)
    };

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    struct Stand {
        Ref<Object> place;
        Ref<Sfx> templ, sfx;
        AttachmentSite site{};
        float startTime = 0;
    };
    void ShowPage(size_t page);
    void Play(Stand& stand) const;

    std::string _model;
    int _columns = 7, _rows = 3;
    float _width = 3.2f, _height = 3.4f;    // of a stand
    float _pageTime = 4, _playTime = 2;     // seconds; an effect that lasts decays after its time
    std::vector<Site> _sites;

    std::vector<Ref<Sfx>> _templates;
    std::vector<Stand> _stands;
    size_t _page = size_t(-1);
    FIELDS_ON(SfxGallery, Component, _model, _columns, _rows, _width, _height, _pageTime, _playTime, _sites)
};
