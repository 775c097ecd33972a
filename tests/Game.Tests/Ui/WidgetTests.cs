using System.Numerics;

namespace Eightfold.Tests;

public class WidgetTests
{
    [Fact]
    public void AnEffectLiesAroundAPictureAndComesBackWhole()
    {
        using var scene = new MenuScene();
        var root = Template.FromText("""
            <object name="hero">
              <object name="effect"><UIParticleSortingLayer separateLayer="B" /><object name="A" /><object name="B" /><object name="C" scale="2" /><object name="D" /></object>
              <object name="portrait" scale="0.5" />
            </object>
            """, "hero").Create(MainMenuCanvas.Instance!.Transform);
        var effect = root.Child("effect")!;
        var layers = effect.Get<UIParticleSortingLayer>()!;
        layers.SortLayer(root.Child("portrait")!.Transform);
        Assert.Equal("effect A B portrait D C", Order(root));
        Assert.Equal(1, root.Child("C")!.Transform.LocalScale.X);
        layers.SortLayer(root.Child("portrait")!.Transform);
        Assert.Equal("effect A B portrait D C", Order(root));

        effect.ActiveSelf = false;
        Assert.False(root.Child("A")!.IsActive);
        effect.ActiveSelf = true;
        layers.RevertLayer();
        Assert.Equal("A B C D", Order(effect));
        Assert.Equal(2, effect.Child("C")!.Transform.LocalScale.X);

        static string Order(SceneObject parent) =>
            string.Join(' ', Enumerable.Range(0, parent.Transform.ChildCount).Select(i => parent.Transform.Child(i).Object.Name));
    }

    /// <summary>
    /// Enter clicks the golden button, unless the player has selected another one with the arrow keys. The same applies
    /// to a gamepad.
    /// </summary>
    [Theory]
    [InlineData(Key.Enter, Key.Right)]
    [InlineData(Key.PadSouth, Key.PadRight)]
    public void EnterPressesOneOfTwoButtons(Key enter, Key right)
    {
        using var scene = new MenuScene();
        var pressed = new List<string>();
        foreach (var (name, keys) in (ReadOnlySpan<(string, string)>)[("way", "isDefault='true' keys='Enter'"), ("other", "")])
            Template.FromText($"<object name='{name}' anchor='{(name == "way" ? "left" : "right")}' size='200 80'><Image /><Button {keys} /></object>", name)
                .Create(MainMenuCanvas.Instance!.Transform).Get<Button>()!.Clicked.Add(button => pressed.Add(button.Name));
        scene.Step(2);
        scene.Press(enter);
        World.Pointers.Focus.Set(MenuScene.Seen<Button>(MainMenuCanvas.Instance!.Object).Find(button => button.Name == "way"));
        scene.Press(right);
        scene.Press(right);
        Assert.Equal("other", World.Pointers.Focus.Find(enter)!.Name);
        scene.Press(enter);
        Assert.Equal(["way", "other"], pressed);

        // The selected button is gone.
        MenuScene.Seen<Button>(MainMenuCanvas.Instance!.Object).Find(button => button.Name == "other")!.Object.ActiveSelf = false;
        scene.Step(20);
        scene.Press(enter);
        Assert.Equal(["way", "other", "way"], pressed);
    }

    /// <summary>
    /// Only one of two golden buttons shows the Enter key. Gamepad players see no letter keys. A French keyboard has a
    /// comma where an English one has its M.
    /// </summary>
    [Theory]
    [InlineData(Key.Up, "↵", "", ",", "Esc")]
    [InlineData(Key.PadUp, "A", "", "", "B")]
    public void SignsNameWhatThePlayerHolds(Key pressed, params string[] expected)
    {
        using var scene = new MenuScene();
        scene.Input.PrintedCharacters[Key.M] = ',';
        var signs = new List<SceneObject>();
        foreach (var (name, place, keys) in (ReadOnlySpan<(string, string, string)>)[("button_gold", "size='400 88'", ""),
            ("button_gold", "size='200 88' y='200'", ""), ("button_plain", "y='-200'", "keys='M'"), ("button_close", "x='500'", "")])
            signs.Add(Template.FromText($"<use template='ui/common/{name}' {place}><Button {keys} /><use template='ui/common/key_sign' name='sign' /></use>",
                name).Create(MainMenuCanvas.Instance!.Transform).Child("sign/cap")!);
        scene.Press(pressed);
        World.Pointers.Focus.Set(null);
        scene.Step(20);
        Assert.Equal(expected, signs.ConvertAll(cap => cap.ActiveSelf ? cap.Child("letter")!.Get<Text>()!.Content : ""));
    }

    /// <summary>
    /// Most controls look the same with and without focus, so a frame marks the focused one. It disappears when the
    /// control is covered.
    /// </summary>
    [Fact]
    public void WhatTheArrowKeysHaveComeToIsFramedUntilItIsCovered()
    {
        using var scene = new MenuScene();
        var frame = scene.Popups.Object.Child("focus/frame")!;
        Template.FromText("<object name='row' anchor='left' x='100' size='200 80'><SlantedImage slantRight='30' /><Button /></object>",
            "row").Create(MainMenuCanvas.Instance!.Transform);
        scene.Step(2);
        Assert.False(frame.ActiveSelf);
        scene.Press(Key.Down);
        Assert.Equal((true, new Vector2(214, 94), 30), (frame.ActiveSelf, ((UiTransform)frame.Transform).Size, frame.Get<SlantedOutline>()!.SlantRight));
        Template.FromText("<object name='shade' anchor='fill'><Image /></object>", "shade").Create(MainMenuCanvas.Instance!.Transform);
        scene.Step(2);
        Assert.False(frame.ActiveSelf);
    }

    /// <summary>Enter has only one effect. If the text field has no handler, the button is clicked.</summary>
    [Theory]
    [InlineData(true, "line")]
    [InlineData(false, "button")]
    public void EnterEndsALineOrPressesTheButtonBelow(bool isAwaited, string expected)
    {
        using var scene = new MenuScene();
        var answers = new List<string>();
        var field = World.Assets.Template("ui/common/input_field")!.Create(MainMenuCanvas.Instance!.Transform).Get<InputField>()!;
        if (isAwaited) field.Submitted.Add(_ => answers.Add("line"));
        var button = World.Assets.Template("ui/common/button_gold")!.Create(MainMenuCanvas.Instance!.Transform).Get<Button>()!;
        button.Rect.AnchoredPosition = new Vector2(0, -200);
        button.Clicked.Add(_ => answers.Add("button"));
        scene.Step(2);
        field.Focus();
        scene.Press(Key.Enter);
        Assert.Equal([expected], answers);
    }

    /// <summary>The key press was meant for the screen below the popup, or for the fight before it.</summary>
    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Right, Key.Enter)]
    public void EnterPressesNothingOnAPopupThatHasJustComeIn(params Key[] keys)
    {
        using var scene = new MenuScene();
        var pressed = 0;
        World.Assets.Template("ui/common/button_gold")!.Create(scene.Prepare(MainMenuPanelType.StarterPack).Transform)
            .Get<Button>()!.Clicked.Add(_ => pressed++);
        scene.Panels.OpenPopupAndKeepParent(MainMenuPanelType.StarterPack);
        scene.Step(15);
        Array.ForEach(keys, scene.Press);
        Assert.Equal(0, pressed);
        scene.Step(20);
        Array.ForEach(keys, scene.Press);
        Assert.Equal(1, pressed);
    }

    /// <summary>The dialog appears while the player is typing.</summary>
    [Fact]
    public void EnterAnswersTheDialogOverTheLine()
    {
        using var scene = new MenuScene();
        var answers = new List<string>();
        var field = World.Assets.Template("ui/common/input_field")!.Create(MainMenuCanvas.Instance!.Transform).Get<InputField>()!;
        field.Submitted.Add(_ => answers.Add("line"));
        scene.Step(2);
        field.Focus();
        PopupManager_uGUI.Instance.OpenNotification("Listen", () => answers.Add("dialog"));
        scene.Step(60);
        scene.Press(Key.Enter);
        Assert.Equal(["dialog"], answers);
    }

    [Fact]
    public void BackClosesTheListBeforeTheScreen()
    {
        using var scene = new MenuScene();
        var screen = scene.Prepare(MainMenuPanelType.ShopScreen);
        scene.Panels.OpenPopupAndKeepParent(MainMenuPanelType.ShopScreen);
        var list = World.Assets.Template("ui/common/drop_down")!.Create(screen.Transform).Get<DropDown>()!;
        list.Open();
        scene.Press(Key.Escape);
        scene.Step(30);
        Assert.Equal((false, MainMenuPanelType.ShopScreen), (list.IsOpen, scene.Panels.CurrentWindow));
        scene.Press(Key.Escape);
        Assert.Equal(MainMenuPanelType.None, scene.Panels.CurrentWindow);
    }

    [Fact]
    public void OneKeyIsChosenAndWhoFollowsItHearsOfRealChanges()
    {
        var (chosen, told) = (new SelectController("first"), new List<string>());
        chosen.Changed += () => told.Add($"{chosen.LastKey}>{chosen.CurrentKey}");
        chosen.Select("first");
        chosen.Select("second");
        chosen.UnSelect("first");
        chosen.UnSelect("second");
        Assert.Equal(["first>second", "second>"], told);
    }

    [Fact]
    public void EntriesSlideToTheirPlacesAndBack()
    {
        using var scene = new MenuScene();
        var list = World.Assets.Template("ui/gallery/slide_list")!.Create(MainMenuCanvas.Instance!.Transform);
        var entries = list.Child("scrollParent")!;
        var button = list.Child("starter")!.Get<Button>()!;
        Assert.False(entries.ActiveSelf);
        button.Click();
        scene.Step(12);
        Assert.Equal([-96, -164], GetHeights());
        entries.Child("level")!.Get<Button>()!.Click();
        Assert.Equal([false, true], new[] { "rarity", "level" }.Select(name => entries.Child($"{name}/mark")!.ActiveSelf));
        button.Click();
        scene.Step(12);
        Assert.False(entries.ActiveSelf);
        button.Click();
        scene.Step(12);
        Assert.Equal([-96, -164], GetHeights());

        IEnumerable<float> GetHeights() => MenuScene.Seen<UIScrollElement>(entries).Select(entry => entry.Rect.AnchoredPosition.Y);
    }

    /// <summary>Ripple objects are reused once their animation is over.</summary>
    [Fact]
    public void EveryPressHasItsRipple()
    {
        using var world = new GameWorld();
        var touches = Template.FromText("<object name='touches'><Canvas /><TouchController effectTemplate='ui/menu/touch' /></object>", "touches").Create();
        for (var i = 0; i < 6; i++) PressAndRelease();
        Assert.Equal(6, touches.Transform.ChildCount);
        world.Step(60);
        for (var i = 0; i < 6; i++) PressAndRelease();
        Assert.Equal(6, touches.Transform.ChildCount);

        void PressAndRelease()
        {
            world.Input.PressAt(300, 200);
            world.Step();
            world.Input.Lift();
            world.Step();
        }
    }

    [Fact]
    public void OnePageOfSeveralIsInFrontAndShowsWhatIsTrueNow()
    {
        using var scene = new MenuScene();
        var pages = Template.FromText("""
            <object name="pages">
              <BaseControlUiTab allTabButton="first, second" />
              <object name="first"><DiaryTab content="page" /><object name="page"><DiaryPage /></object></object>
              <object name="second"><DiaryTab content="page" /><object name="page"><DiaryPage /></object></object>
            </object>
            """, "pages").Create(MainMenuCanvas.Instance!.Transform);
        pages.Get<BaseControlUiTab>()!.Init();
        var (first, second) = (pages.Child("first")!.Get<DiaryTab>()!, pages.Child("second")!.Get<DiaryTab>()!);
        first.ClickButton();
        second.ClickButton();
        Assert.Equal((false, true), (first.IsInFront, second.IsInFront));
        pages.Get<BaseControlUiTab>()!.Refresh();
        Assert.Equal((2, 2), (((DiaryPage)first.Content!).Refreshed, ((DiaryPage)second.Content!).Refreshed));
    }

    [Fact]
    public void TheWheelRestsOnTheSlotThatWasDrawn()
    {
        using var scene = new MenuScene();
        var wheel = World.Assets.Template("ui/menu/wheel")!.Create(MainMenuCanvas.Instance!.Transform).Get<SpinWheel>()!;
        var prizes = wheel.Object.Child("slotContent")!.Transform;
        var ended = new List<int>();
        foreach (var slot in (int[])[3, 3, 0, 7])
        {
            wheel.Rotate(slot, () => ended.Add(slot));
            wheel.Rotate(5, () => ended.Add(5));
            scene.Step(400);
            // The drawn prize is upright, below the pointer.
            Assert.Equal(1, prizes.Child(slot).Up.Y, 3);
        }
        Assert.Equal([3, 3, 0, 7], ended);

        wheel.Rotate(1, () => ended.Add(1));
        scene.Step(30);
        wheel.StopSpin();
        wheel.Rotate(2);
        scene.Step(400);
        Assert.Equal(1, prizes.Child(2).Up.Y, 3);
        Assert.Equal(4, ended.Count);
    }

    [Fact]
    public void ANumberGoesOneStepBack()
    {
        using var world = new GameWorld();
        var number = new SceneObject("number").Add<DataIndex>();
        var told = 0;
        number.Index = 2;
        number.Changed += () => told++;
        number.Index = 5;
        number.ReverseToLastIndex();
        number.Index = 2;
        Assert.Equal((2, 1), (number.Index, told));
    }

    /// <summary>An effect that is shown again while it fades out regains its full opacity.</summary>
    [Fact]
    public void AnEffectThatIsCalledBackShinesAsBefore()
    {
        using var world = new GameWorld();
        var shield = Template.FromText("""
            <object name="shield"><SmoothVfxDisplay /><object name="sparks"><ParticleEmitter sprite="fx/star" loops="true" rate="60" color="#FF8000C0" /></object></object>
            """, "shield").Create();
        var (display, sparks) = (shield.Get<SmoothVfxDisplay>()!, shield.GetInChildren<ParticleEmitter>()!);
        var color = sparks.Color;
        display.ShowVfx();
        world.Step(20);
        display.HideVfx();
        world.Step(30);
        Assert.True(sparks.Color.A < color.A);
        display.ShowVfx();
        world.Step(60);
        Assert.Equal((color, true), (sparks.Color, sparks.Count > 0));
        display.HideVfx();
        world.Step(70);
        Assert.Equal(0, sparks.Count);
    }

    /// <summary>Test tab that records whether it has the focus.</summary>
    public sealed class DiaryTab : BaseTabNoel
    {
        public bool IsInFront { get; private set; }

        public override void Focus() => IsInFront = true;

        public override void UnFocus() => IsInFront = false;

        public override void SetNotification(bool isActive) { }
    }

    /// <summary>Test page that counts its refreshes.</summary>
    public sealed class DiaryPage : BaseTabContent
    {
        public int Refreshed { get; private set; }

        public override bool IsNotification => false;

        public override void Refresh() => Refreshed++;

        public override void TryShowNoti() { }

        protected override void Init() { }
    }
}
