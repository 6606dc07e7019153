#pragma once
#include "DB/BattleVocabulary.h"
#include "View/Effect/Sfx.h"

// Plays every effect of the content beside a figure, again and again, page after page:  --scene Effects
// What covers the whole screen or films it has a page of its own.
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
        Ref<Object> place, title;
        Ref<Sfx> templ;
        Ref<SfxPlay> play;
        float startTime = 0;
    };
    void ClearPage();
    void ShowPage(const std::vector<Ref<Sfx>>& templates);
    Stand Put(const Ref<Sfx>& templ, int place);
    void Play(Stand& stand) const;
    void ShowHeroes(const Object& stage) const;

    std::string _model;
    std::vector<int> _heroes;    // for effects that are a stage
    int _columns = 7, _rows = 3;
    float _width = 3.2f, _height = 3.4f;    // of a stand
    float _pageTime = 4, _playTime = 2;     // seconds; an effect that lasts decays after its time
    std::vector<Site> _sites;

    std::vector<std::vector<Ref<Sfx>>> _pages;
    std::vector<Stand> _stands;
    size_t _page = size_t(-1);
    FIELDS_ON(SfxGallery, Component, _model, _heroes, _columns, _rows, _width, _height, _pageTime, _playTime, _sites)
};
