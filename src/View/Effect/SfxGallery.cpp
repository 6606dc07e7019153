/*
 * Loads the template of each effect once and deals them out into pages, which then follow the game
 * clock. A page is a list of stands, each with a figure, a title and a template. A stand without a
 * running play takes a copy from the pool and starts it; after _playTime the copy is told to
 * decay, and once its play is gone the stand starts again. Changing the page unloads the copies
 * and destroys the figures and titles.
 */
#include "View/Effect/SfxGallery.h"

#include "Engine/Data/Assets.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Layers.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIRoot.h"
#include "View/Effect/SfxManager.h"
#include "View/Effect/SfxScreenFaderNode.h"
#include "View/Effect/SkillVisualSfxPool.h"
#include "View/Model/CharacterModel.h"
#include "View/Model/HeroViewFor4Hero.h"
#include "View/Model/HeroViewWithViewport.h"

#include <utility>

COMPONENT(SfxGallery)

static bool NeedsWholeScreen(const Sfx& sfx)
{
    const Object& object = sfx.GetObject();
    // Combat popups are widgets too, but they belong above a figure and so share a page with
    // others.
    const bool isBanner = object.layer == layers::Find("UI") && sfx.m_layerForWidgets != GuiLayer::WorldCombatPopup;
    return isBanner || object.Get<SfxScreenFaderNode>() || object.FindDown<Camera>(true);
}

void SfxGallery::OnFirstFrame()
{
    std::vector<Ref<Sfx>> small, large;
    for (const std::string& path : assets::List("Effects/Sfx"))
        if (const Ref<Sfx> templ = SfxManager::LoadTemplate(path))
            (NeedsWholeScreen(*templ) ? large : small).push_back(templ);
    for (size_t i = 0; i < small.size(); i++) {
        // With 7 columns and 3 rows a page takes 21, so 50 small effects fill pages of 21, 21 and
        // 8. The first index opens the first page.
        if (i % size_t(_columns * _rows) == 0)
            _pages.emplace_back();
        _pages.back().push_back(small[i]);
    }
    for (const Ref<Sfx>& templ : large)
        _pages.push_back({templ});
}

void SfxGallery::OnFrame()
{
    // With 4 seconds a page and 5 pages, second 9 shows page 2 and second 21 is back at page 0.
    const size_t page = size_t(clocks.game / _pageTime) % _pages.size();
    // _page begins as a number that no page has, so the first frame always builds one. With a
    // single page it is never built again, though its effects still repeat.
    if (std::exchange(_page, page) != page) {
        ClearPage();
        ShowPage(_pages[page]);
    }
    for (Stand& stand : _stands)
        if (!stand.play)
            Play(stand);
        else if (clocks.game - stand.startTime > _playTime)
            stand.play->sfx.Decay();
}

void SfxGallery::ClearPage()
{
    for (const Stand& stand : std::exchange(_stands, {})) {
        // The copy hangs below the effect root and not below the figure, so destroying the stand
        // would not take it along. The same goes for the title.
        if (stand.play)
            stand.play->sfx.Unload();
        world::Destroy(stand.place);
        world::Destroy(stand.title);
    }
}

void SfxGallery::ShowPage(const std::vector<Ref<Sfx>>& templates)
{
    // A lone effect stands in the centre: 7 * 3 / 2 is place 10, which is column 3 of row 1.
    const int middle = _columns * _rows / 2;
    for (size_t i = 0; i < templates.size(); i++)
        _stands.push_back(Put(templates[i], templates.size() == 1 ? middle : int(i)));
}

// Where the main camera shows a point of the world.
static void PlaceOnScreen(Object& object, Vec3 point)
{
    // Screen pixels count from a corner, the UI from the middle. On a screen 1920 wide, pixel 1440
    // lies 480 right of the middle, which is 240 units at 2 pixels per unit.
    const Vec3 pixel = Camera::Main()->WorldToScreen(point);
    const Vec2 middle{float(screen::Width()) / 2, float(screen::Height()) / 2};
    object.SetLocalPosition(Vec3{pixel.x - middle.x, pixel.y - middle.y, 0} * (1 / UIRoot::GetPixelsPerUnit()));
}

SfxGallery::Stand SfxGallery::Put(const Ref<Sfx>& templ, int place)
{
    const Ref<Object> figure = world::Clone(*assets::LoadTemplate(_model), &GetObject());
    // Rows go downwards: place 10 lies at x 9.6 and y -3.4 with the default sizes.
    figure->SetLocalPosition({float(place % _columns) * _width, -float(place / _columns) * _height, 0});
    const Ref<Object> title = world::Create("Title", SfxManager::Get().GetSfxRoot(true).Get());
    title->layer = layers::Find("UI");
    UILabel& label = title->Add<UILabel>();
    label.SetOverflow(LabelOverflow::ResizeFreely);
    label.SetFontSize(14);
    label.SetText(templ->GetObject().name);
    // Needs the figure in its final place, since the title is put on the screen once and doesn't
    // follow.
    PlaceOnScreen(*title, figure->GetPosition() + Vec3{0, -0.85f, 0});
    return {figure, title, templ};
}

// From a pool, as players see them: what is wrong in a copy's second use shows here, too.
void SfxGallery::Play(Stand& stand) const
{
    const Ref<Sfx> sfx = SkillVisualSfxPool::Get().AcquireObj(stand.templ);
    // The stand keeps no play, so the next frame tries again.
    if (!sfx)
        return;
    sfx->GetObject().SetParent(SfxManager::Get().GetSfxRoot(*sfx).Get(), false);
    // Noted before the model is looked for, so that a copy beside a figure without one is still
    // timed and unloaded.
    stand.play = sfx->GetPlay();
    stand.startTime = float(clocks.game);
    const Ref<CharacterModel> model = stand.place->FindDown<CharacterModel>();
    if (!model)
        return;
    const std::string& name = stand.templ->GetObject().name;
    const auto known = std::ranges::find(_sites, name, &Site::sfx);
    const AttachmentSite site = known == _sites.end() ? AttachmentSite::Base : known->site;
    const bool isNumber = sfx->m_layerForWidgets == GuiLayer::WorldCombatPopup;
    // Slot 0 takes the text, by way of a sample number for popups; an effect without that slot
    // ignores it.
    sfx->SetParam(0, SfxLabelProperty(isNumber ? "1,234" : name));
    // Popups come first and are placed by screen position above the head. Effects for the whole
    // screen are not attached at all and only get their heroes.
    if (isNumber)
        PlaceOnScreen(sfx->GetObject(), model->GetAttachSiteTransform(AttachmentSite::Top)->GetPosition());
    else if (NeedsWholeScreen(*sfx))
        ShowHeroes(sfx->GetObject());
    else
        sfx->Attach(model->GetAttachSiteTransform(AttachmentSite::Base), model->GetAttachSiteTransform(site),
            SfxAttachType::FollowPosAndRot);
}

void SfxGallery::ShowHeroes(const Object& stage) const
{
    // _heroes must hold at least one id for such a stage.
    if (const Ref<HeroViewWithViewport> one = stage.FindDown<HeroViewWithViewport>(true))
        one->SetCharId(_heroes.front());
    if (const Ref<HeroViewFor4Hero> party = stage.FindDown<HeroViewFor4Hero>(true))
        for (size_t i = 0; i < _heroes.size(); i++)
            party->SetCharId(int(i), _heroes[i]);
}
