#include "View/Effect/SfxGallery.h"

#include "Engine/Data/Assets.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Layers.h"
#include "Engine/Scene/World.h"
#include "View/Effect/SfxManager.h"
#include "View/Model/CharacterModel.h"

#include <utility>

COMPONENT(SfxGallery)

void SfxGallery::OnFirstFrame()
{
    for (const std::string& path : assets::List("Effects/Sfx"))
        if (const Ref<Sfx> templ = SfxManager::LoadTemplate(path);
            templ && templ->GetObject().layer == layers::Find("TransparentFX"))
            _templates.push_back(templ);
}

void SfxGallery::OnFrame()
{
    const size_t perPage = size_t(_columns * _rows), pageCount = (_templates.size() + perPage - 1) / perPage;
    const size_t page = pageCount ? size_t(clocks.game / _pageTime) % pageCount : 0;
    if (std::exchange(_page, page) != page)
        ShowPage(page);
    for (Stand& stand : _stands)
        if (!stand.sfx)
            Play(stand);
        else if (clocks.game - stand.startTime > _playTime)
            stand.sfx->Decay();
}

void SfxGallery::ShowPage(size_t page)
{
    for (const Stand& stand : std::exchange(_stands, {})) {
        if (stand.sfx)
            stand.sfx->Unload();
        world::Destroy(stand.place);
    }
    const Ref<Object> original = assets::LoadTemplate(_model);
    const size_t first = page * size_t(_columns * _rows);
    for (size_t i = first; i < std::min(first + size_t(_columns * _rows), _templates.size()); i++) {
        const int place = int(i - first);
        const Ref<Object> copy = world::Clone(*original, &GetObject());
        copy->SetLocalPosition({float(place % _columns) * _width, -float(place / _columns) * _height, 0});
        const auto site = std::ranges::find(_sites, _templates[i]->GetObject().name, &Site::sfx);
        _stands.push_back({copy, _templates[i], {}, site == _sites.end() ? AttachmentSite::Base : site->site});
    }
}

void SfxGallery::Play(Stand& stand) const
{
    const Ref<CharacterModel> model = stand.place->FindDown<CharacterModel>();
    stand.sfx = SfxManager::Get().LoadSfx(stand.templ);
    stand.startTime = float(clocks.game);
    if (stand.sfx && model)
        stand.sfx->Attach(model->GetAttachSiteTransform(AttachmentSite::Base), model->GetAttachSiteTransform(stand.site),
            SfxAttachType::FollowPosAndRot);
}
