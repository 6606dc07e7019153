/*
 * Ties small elements to a model and checks what passes between them: properties go to labels,
 * sliders and portraits, drags and touches go back to the model. Bind creates an element below the
 * view, and unless a field says otherwise its name is the name of the property. SetModel connects
 * the view, the setters of the model announce changes, and Frame delivers those that binders have
 * put off. Messages above plain log level gather in errors, so that a binding of the wrong type
 * can be counted.
 */
#include "Engine/Base/Log.h"
#include "Engine/Ui/UIInput.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISlider.h"
#include "Framework/Text/Format.h"
#include "View/GUI/Binding/MethodBinder.h"
#include "View/GUI/Binding/PortraitBinders.h"
#include "View/GUI/Binding/SampleViewModel.h"
#include "View/GUI/Binding/UILabelTextBinder.h"
#include "View/GUI/Binding/UIProgressBarValueBinder.h"
#include "tests/Engine/Ui/Screen.h"

namespace {
    struct Row {
        int id = 0;
        FIELDS(Row, id)
    };
    // The setters go through Set, which announces the change. A plain assignment to a field does
    // not, so tests use it before SetModel or follow it with Changed. The three Tell methods leave
    // different traces in told, which shows which one ran and with what numbers.
    class TestModel : public ModelOf<TestModel> {
    public:
        TestModel() : ModelOf("TestModel") {}
        void SetHp(float hp) { Set(Hp, hp); }
        void SetTitle(std::optional<std::string> title) { Set(Title, std::move(title)); }
        void SetRows(std::vector<Row> rows) { Set(Rows, std::move(rows)); }
        void Tell(int a, int b) { told += std::to_string(a) + "," + std::to_string(b) + " "; }
        void TellOne(int a) { told += std::to_string(a) + " "; }
        void TellNone() { told += "- "; }

        float Hp = 0.5f;
        int Rank = 3;
        std::optional<std::string> Title;
        std::vector<Row> Rows;
        // Not listed in FIELDS, as it is a record for the test and not a property to bind to.
        std::string told;
        FIELDS(TestModel, Hp, Rank, Title, Rows)
        METHODS(TestModel, Tell, TellOne, TellNone)
    };

    // Counts how often it had to show something.
    class RowsBinder : public PropertyBinder {
    public:
        std::string seen;

    private:
        // Adds the size of the list at each call, so the string tells both how often the binder
        // was called and what it saw.
        void OnChange() override { seen += std::to_string(GetProperty<std::vector<Row>>().size()) + " "; }
        FIELDS_ON(RowsBinder, PropertyBinder)
    };
    // Stands in for a portrait and writes down what it is told to show. An empty seen means that
    // the binder never got as far as showing something.
    class Thumb : public Component, public IUserThumbUi {
    public:
        std::string seen;

    private:
        void Setup(int portrait, int badge, int nobility, int level, bool) override
        {
            seen += Format("{0} {1} {2} {3};", portrait, badge, nobility, level);
        }
        void Prepare(bool) override {}
        void SetupCharIcon(int portrait) override { seen += Format("portrait {0};", portrait); }
    };

    class BindingTest : public ScreenTest {
    protected:
        void SetUp() override
        {
            ScreenTest::SetUp();
            view = Make({}, 10, 10).GetObject().Add<View>();
            _log = enginelog::onLine.Add([this](std::string_view text, std::string_view, enginelog::Type type) {
                if (type != enginelog::Type::Log)
                    errors.emplace_back(text);
            });
        }
        // The handler goes last, so messages logged while the screen is taken down are still
        // received, and none can reach the fixture after it is gone.
        void TearDown() override
        {
            ScreenTest::TearDown();
            enginelog::onLine.Remove(_log);
        }
        // An element of that name below the view.
        template<class B, class Part = UIWidget>
        B& Bind(std::string_view name, const std::vector<std::pair<const char*, Value>>& fields = {})
        {
            // The object stays inactive until its part, its binder and the binder's fields are in
            // place. The binder thus wakes up with its final settings and finds the part it writes
            // to on the same object.
            const Ref<Object> object = world::Create(name, &view->GetObject());
            object->SetActive(false);
            object->Add<Part>();
            B& binder = object->Add<B>();
            for (const auto& [field, value] : fields)
                SetField(*ClassOf<B>().Find(field), &binder, value);
            object->SetActive(true);
            return binder;
        }
        static std::string TextOf(Component& binder) { return binder.GetObject().Get<UILabel>()->GetText(); }

        Ref<View> view;
        TestModel model;
        std::vector<std::string> errors;

    private:
        Event<std::string_view, std::string_view, enginelog::Type>::Handler _log;
    };

    TEST_F(BindingTest, TheFirstValueShowsAtOnceAndOthersWithTheNextFrame)
    {
        auto& early = Bind<UILabelTextBinder, UILabel>("Hp");
        view->SetModel(model);
        // The element is called Life, but _propertyName leads it to Hp. Bound after SetModel, it
        // still shows its first value without waiting for a frame.
        auto& late = Bind<UILabelTextBinder, UILabel>("Life", {{"_propertyName", "Hp"}, {"_format", "{0:F2} HP"}});
        auto& prompt = Bind<UILabelTextBinder, UILabel>("Hp", {{"_noDelay", true}});
        auto& unknown = Bind<UILabelTextBinder, UILabel>("Mp");
        EXPECT_EQ(TextOf(early), "0.5");
        EXPECT_EQ(TextOf(late), "0.50 HP");
        // The binder with _noDelay shows 0.1 within this call, the others keep the old text until
        // the next frame.
        model.SetHp(0.1f);
        EXPECT_EQ(TextOf(early), "0.5");
        EXPECT_EQ(TextOf(prompt), "0.1");
        // A hidden element misses the frame and keeps 0.5. The change is not lost: once the
        // element is active again, the next frame brings 0.1.
        early.GetObject().SetActive(false);
        Frame();
        EXPECT_EQ(TextOf(late), "0.10 HP");
        EXPECT_EQ(TextOf(early), "0.5");
        early.GetObject().SetActive(true);
        Frame();
        EXPECT_EQ(TextOf(early), "0.1");
        EXPECT_EQ(TextOf(unknown), "");

        TestModel other;
        other.Hp = 7;
        // The view now follows the other model. Changes to the first one must no longer arrive, so
        // the label stays at 7.
        view->SetModel(other);
        Frame();
        model.SetHp(1);    // nobody listens any more
        Frame();
        EXPECT_EQ(TextOf(early), "7");
    }

    TEST_F(BindingTest, ATextThatIsNotThereLeavesTheLastOne)
    {
        view->SetModel(model);
        auto& title = Bind<UILabelTextBinder, UILabel>("Title");
        EXPECT_EQ(TextOf(title), "");
        model.SetTitle("Duke");
        Frame();
        EXPECT_EQ(TextOf(title), "Duke");
        // An empty optional does not clear the label, so Duke stays. Before there was a first
        // title the label was empty.
        model.SetTitle({});
        Frame();
        EXPECT_EQ(TextOf(title), "Duke");
    }

    TEST_F(BindingTest, ListsOfRecordsShowWheneverTheyAreAnnounced)
    {
        view->SetModel(model);
        auto& rows = Bind<RowsBinder>("Rows");
        // Traced: 0 at binding, 2 with the first frame, 2 again for the second list although its
        // size is the same. Neither the change of Hp nor the frame without news adds an entry.
        model.SetRows({{1}, {2}});
        Frame();
        model.SetRows({{3}, {4}});
        model.SetHp(1);
        Frame();
        Frame();
        EXPECT_EQ(rows.seen, "0 2 2 ");
    }

    TEST_F(BindingTest, ASliderWritesBackOnlyWhatThePlayerDrags)
    {
        view->SetModel(model);
        auto& binder = Bind<UIProgressBarValueBinder, UISlider>("Hp");
        const Ref<UISlider> slider = binder.GetObject().Get<UISlider>();
        EXPECT_EQ(slider->GetValue(), 0.5f);
        model.SetHp(20);    // more than the bar can show
        Frame();
        // The slider stops at 1 while the model keeps 20. Showing a value must not write the
        // limited one back.
        EXPECT_EQ(slider->GetValue(), 1);
        EXPECT_EQ(model.Hp, 20);
        // A value set on the slider itself counts as the player's and reaches the model at once,
        // without a frame.
        slider->SetValue(0.25f);
        EXPECT_EQ(model.Hp, 0.25f);

        // Rank is an int and this binder needs a float. The slider stays at 0 and one error is
        // logged.
        auto& wrong = Bind<UIProgressBarValueBinder, UISlider>("Rank");
        EXPECT_EQ(wrong.GetObject().Get<UISlider>()->GetValue(), 0);
        EXPECT_EQ(errors.size(), 1u);
    }

    TEST_F(BindingTest, TouchesCallTheModel)
    {
        // Writes the list straight into the binder's field, found by name. The cast must match the
        // type of the field exactly, since In yields an untyped address.
        const auto bind = [](MethodBinder& binder, std::vector<MethodBindData> methods) {
            *static_cast<std::vector<MethodBindData>*>(ClassOf<MethodBinder>().Find("_methodBindDatas")->In(&binder)) = methods;
        };
        auto& plain = Bind<UIEventListenerBinder, UIInput>("Plain");
        // A press brings one value, which TellOne takes as 1. A click brings none, so TellNone
        // runs, while TellOne and the missing method are passed over.
        bind(plain,
            {{BoundEvent::Press, "TellOne"}, {BoundEvent::Click, "TellNone"}, {BoundEvent::Click, "TellOne"},
                {BoundEvent::Click, "Missing"}, {BoundEvent::Submit, "TellNone"}});
        // Parameter lists are matched with the methods of the same event in order: the clicks give
        // TellOne 1 and Tell 2,3, the press gives TellOne 7. The third click method has no list
        // left and is not called.
        auto& counted = Bind<UIEventListenerWithIntegerBinder>("Counted");
        bind(counted,
            {{BoundEvent::Click, "TellOne"}, {BoundEvent::Press, "TellOne"}, {BoundEvent::Click, "Tell"},
                {BoundEvent::Click, "TellNone"}});
        *static_cast<std::vector<IntegerParamData>*>(
            ClassOf<UIEventListenerWithIntegerBinder>().Find("_integerParamDatas")->In(&counted)) = {
            {BoundEvent::Click, {1}}, {BoundEvent::Click, {2, 3}}, {BoundEvent::Press, {7}}};

        plain.GetObject().Send("OnClick");    // no model yet
        view->SetModel(model);
        const Value isDown = true;
        for (MethodBinder* binder : {static_cast<MethodBinder*>(&plain), static_cast<MethodBinder*>(&counted)}) {
            binder->GetObject().Send("OnPress", {&isDown, 1});
            binder->GetObject().Send("OnClick");
        }
        EXPECT_EQ(model.told, "1 - 7 1 2,3 ");
        model.told.clear();
        // Return goes to the selected input and becomes its Submit event, for which TellNone is
        // bound.
        UICamera::Select(plain.GetObject());
        UICamera::Key("Return");
        EXPECT_EQ(model.told, "- ");
    }

    TEST_F(BindingTest, AViewWithinAViewShowsAPartOfTheModel)
    {
        SampleModel sample;
        // A view can itself be bound: this one takes the Player property of the sample as its
        // model. Making it the current view lets Bind create the label below it, where Hp means
        // the player's.
        const Ref<View> player = Bind<View>("Player");
        view->SetModel(sample);
        view = player;
        auto& hp = Bind<UILabelTextBinder, UILabel>("Hp");
        EXPECT_EQ(TextOf(hp), "10");
        sample.Player->Damage();
        Frame();
        EXPECT_EQ(TextOf(hp), "9");
        // Assigned directly, so the change has to be announced by name. It passes through the
        // inner view before it reaches the label, and two frames are allowed for that.
        sample.Player = sample.Enemy;
        sample.Changed("Player");
        Frame();
        Frame();
        EXPECT_EQ(TextOf(hp), "20");
    }

    TEST_F(BindingTest, PortraitsShowRankAndFace)
    {
        view->SetModel(model);
        // Rank fills the nobility place, here 3, and the other values are passed as -1 or 0. The
        // icon binder uses the same number as a portrait.
        EXPECT_EQ((Bind<PortraitFrameBinder, Thumb>("Rank").GetObject().Get<Thumb>()->seen), "-1 0 3 -1;");
        EXPECT_EQ((Bind<PortraitIconBinder, Thumb>("Rank").GetObject().Get<Thumb>()->seen), "portrait 3;");
        // Hp is a float and not a portrait number: nothing is shown and one error is logged.
        EXPECT_EQ((Bind<PortraitIconBinder, Thumb>("Hp").GetObject().Get<Thumb>()->seen), "");
        EXPECT_EQ(errors.size(), 1u);
    }
}
