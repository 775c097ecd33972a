/*
 * Tests single UI widgets and input rules, mostly by building a small template below the main menu
 * canvas, stepping the scene and reading back the resulting objects. Tests of input and menus use
 * a MenuScene, tests of effects need only a GameWorld, and the selection test needs neither.
 * Animations and input advance only with Step or Press, so the step counts decide which phase of
 * an animation a check sees. Each test disposes its own world. DiaryTab and DiaryPage at the end
 * are test doubles that the tab template refers to by type name.
 */
using System.Numerics;

namespace Eightfold.Tests;

public class WidgetTests
{
    [Fact]
    public void EffectLayersSurroundPortraitAndAreRestored()
    {
        using var scene = new MenuScene();
        var root = Template.FromText("""
            <object name="hero">
              <object name="effect">
                <SplitEffectLayers separateLayer="B" />
                <object name="A" /><object name="B" /><object name="C" scale="2" /><object name="D" />
              </object>
              <object name="portrait" scale="0.5" />
            </object>
            """, "hero").Create(MainMenuCanvas.Instance!.Transform);
        var effect = root.Child("effect")!;
        var layers = effect.Get<SplitEffectLayers>()!;
        // Layers up to and including separateLayer, here A and B, move in front of the portrait in
        // the child order. The others follow it in reverse, so C and D become D C.
        layers.SplitAround(root.Child("portrait")!.Transform);
        Assert.Equal("effect A B portrait D C", Order(root));
        // C takes on the portrait's scale as well: 2 * 0.5 = 1.
        Assert.Equal(1, root.Child("C")!.Transform.LocalScale.X);
        // A second split without Restore in between must change nothing. The layers may be neither
        // reversed again nor added twice.
        layers.SplitAround(root.Child("portrait")!.Transform);
        Assert.Equal("effect A B portrait D C", Order(root));

        // The layers are now siblings of the effect and no longer its children, but they still
        // have to disappear with it.
        effect.ActiveSelf = false;
        Assert.False(root.Child("A")!.IsActive);
        effect.ActiveSelf = true;
        // Restoring brings back the parent, the order from the template and the old scale of 2,
        // even after two splits.
        layers.Restore();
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
    public void EnterClicksGoldenOrFocusedButton(Key enterKey, Key rightKey)
    {
        using var scene = new MenuScene();
        var clickedButtons = new List<string>();
        // "way" is on the left and "other" on the right, so the right key can lead from one to the
        // other. Only Enter is listed as a shortcut, yet the gamepad case expects its south button
        // to click "way" too.
        foreach (var (name, keys) in (ReadOnlySpan<(string, string)>)[("way", "isDefault='true' shortcutKeys='Enter'"), ("other", "")])
            Template.FromText($"<object name='{name}' anchor='{(name == "way" ? "left" : "right")}' size='200 80'><Image /><Button {keys} /></object>", name)
                .Create(MainMenuCanvas.Instance!.Transform).Get<Button>()!.Clicked.Add(button => clickedButtons.Add(button.Name));
        scene.Step(2);
        // Nothing has been selected yet, so this press has to reach the default button. It gives
        // the first "way" in the list.
        scene.Press(enterKey);
        // Sets a known starting point, so that the result of the arrow keys doesn't depend on
        // where the focus was before.
        World.Pointers.Focus.Set(MenuScene.FindActive<Button>(MainMenuCanvas.Instance!.Object).Find(button => button.Name == "way"));
        scene.Press(rightKey);
        scene.Press(rightKey);
        Assert.Equal("other", World.Pointers.Focus.FindReceiver(enterKey)!.Name);
        scene.Press(enterKey);
        Assert.Equal(["way", "other"], clickedButtons);

        // The selected button is gone.
        MenuScene.FindActive<Button>(MainMenuCanvas.Instance!.Object).Find(button => button.Name == "other")!.Object.ActiveSelf = false;
        // The focus was on the button that has just been hidden. Enter must fall back to the
        // default button and not get lost.
        scene.Step(20);
        scene.Press(enterKey);
        Assert.Equal(["way", "other", "way"], clickedButtons);
    }

    /// <summary>
    /// Only one of two golden buttons shows the Enter key. Gamepad players see no letter keys. A French keyboard has a
    /// comma where an English one has its M.
    /// </summary>
    [Theory]
    [InlineData(Key.Up, "↵", "", ",", "Esc")]
    [InlineData(Key.PadUp, "A", "", "", "B")]
    public void KeyHintsMatchInputDevice(Key key, params string[] expected)
    {
        using var scene = new MenuScene();
        // Simulates the other keyboard layout: the hint has to show the character printed on the
        // key, not the name of the key.
        scene.Input.PrintedCharacters[Key.M] = ',';
        // Collects the caps in the order of creation, which is also the order of the expected
        // texts: wide golden button, small golden button, plain button with M, close button.
        var keyHints = new List<SceneObject>();
        foreach (var (name, layout, keys) in (ReadOnlySpan<(string, string, string)>)[("button_gold", "size='400 88'", ""),
            ("button_gold", "size='200 88' y='200'", ""), ("button_plain", "y='-200'", "shortcutKeys='M'"), ("button_close", "x='500'", "")])
            keyHints.Add(Template.FromText(
                $"<use template='ui/common/{name}' {layout}><Button {keys} /><use template='ui/common/key_sign' name='sign' /></use>", name)
                .Create(MainMenuCanvas.Instance!.Transform).Child("sign/cap")!);
        // The kind of key pressed last tells the hints which device is in use.
        scene.Press(key);
        // The arrow key may have focused a button, and a focused button takes Enter away from the
        // golden one. Clearing the focus makes the hints independent of that.
        World.Pointers.Focus.Set(null);
        scene.Step(20);
        // A hidden cap counts as an empty text, whatever its letter object contains.
        Assert.Equal(expected, keyHints.ConvertAll(cap => cap.ActiveSelf ? cap.Child("letter")!.Get<Text>()!.Content : ""));
    }

    /// <summary>A button can get its key after it was created.</summary>
    [Fact]
    public void KeyHintsAppearWithTheirButtons()
    {
        using var scene = new MenuScene();
        scene.Press(Key.Up);
        World.Pointers.Focus.Set(null);
        var button = Template.FromText("<use template='ui/common/button_gold'><Button shortcutKeys='' /><use template='ui/common/key_sign' name='sign' /></use>")
            .Create(MainMenuCanvas.Instance!.Transform);
        // The template leaves the shortcut empty, so the sign has to notice the key that is
        // assigned here, after creation.
        button.Get<Button>()!.ShortcutKeys = [Key.Enter];
        scene.Step();
        // The letter must be right after the first step. The cap only has to be visible after the
        // second, so it never appears with an old letter.
        Assert.Equal("↵", button.Child("sign/cap/letter")!.Get<Text>()!.Content);
        scene.Step();
        Assert.True(button.Child("sign/cap")!.ActiveSelf);
    }

    /// <summary>
    /// Most controls look the same with and without focus, so a frame marks the focused one. It disappears when the
    /// control is covered.
    /// </summary>
    [Fact]
    public void FocusedControlIsFramedUntilCovered()
    {
        using var scene = new MenuScene();
        var frame = scene.Popups.Object.Child("focus/frame")!;
        Template.FromText("<object name='row' anchor='left' x='100' size='200 80'><SlantedImage slantRight='30' /><Button /></object>", "row")
            .Create(MainMenuCanvas.Instance!.Transform);
        scene.Step(2);
        // The frame stays hidden until a key is used.
        Assert.False(frame.ActiveSelf);
        scene.Press(Key.Down);
        // The frame is 14 units larger than the 200 x 80 control in both directions, or 7 on each
        // side, and takes over the slant of its image.
        Assert.Equal((true, new Vector2(214, 94), 30), (frame.ActiveSelf, ((UiTransform)frame.Transform).Size, frame.Get<SlantedOutline>()!.SlantRight));
        // The shade is created after the row and fills the canvas, so it lies on top of the
        // control.
        Template.FromText("<object name='shade' anchor='fill'><Image /></object>", "shade").Create(MainMenuCanvas.Instance!.Transform);
        scene.Step(2);
        Assert.False(frame.ActiveSelf);
    }

    /// <summary>Enter has only one effect. If the text field has no handler, the button is clicked.</summary>
    [Theory]
    [InlineData(true, "line")]
    [InlineData(false, "button")]
    public void EnterSubmitsTextOrClicksButton(bool hasSubmitHandler, string expected)
    {
        using var scene = new MenuScene();
        var triggered = new List<string>();
        var field = World.Assets.Template("ui/common/input_field")!.Create(MainMenuCanvas.Instance!.Transform).Get<InputField>()!;
        // Without this handler the field still has the focus, but Enter has to pass it and reach
        // the golden button.
        if (hasSubmitHandler) field.Submitted.Add(_ => triggered.Add("line"));
        var button = World.Assets.Template("ui/common/button_gold")!.Create(MainMenuCanvas.Instance!.Transform).Get<Button>()!;
        button.Rect.AnchoredPosition = new Vector2(0, -200);
        button.Clicked.Add(_ => triggered.Add("button"));
        scene.Step(2);
        field.Focus();
        scene.Press(Key.Enter);
        // Comparing the whole list also proves that the other control was not triggered by the
        // same key press.
        Assert.Equal([expected], triggered);
    }

    /// <summary>The key press was meant for the screen below the popup, or for the fight before it.</summary>
    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Right, Key.Enter)]
    public void EnterIsIgnoredOnNewPopup(params Key[] keys)
    {
        using var scene = new MenuScene();
        var clickCount = 0;
        World.Assets.Template("ui/common/button_gold")!.Create(scene.AddTestPanel(PanelType.StarterPack).Transform)
            .Get<Button>()!.Clicked.Add(_ => clickCount++);
        scene.Panels.OpenOver(PanelType.StarterPack);
        // A new popup still has to ignore keys at this point. After 20 more steps the same keys
        // must work.
        scene.Step(15);
        // The second case moves the focus first. Selecting the button with an arrow key must not
        // get round the waiting time.
        Array.ForEach(keys, scene.Press);
        Assert.Equal(0, clickCount);
        scene.Step(20);
        Array.ForEach(keys, scene.Press);
        Assert.Equal(1, clickCount);
    }

    /// <summary>The dialog appears while the player is typing.</summary>
    [Fact]
    public void EnterConfirmsDialogAboveTextField()
    {
        using var scene = new MenuScene();
        var triggered = new List<string>();
        var field = World.Assets.Template("ui/common/input_field")!.Create(MainMenuCanvas.Instance!.Transform).Get<InputField>()!;
        field.Submitted.Add(_ => triggered.Add("line"));
        scene.Step(2);
        // The text field has the focus when the dialog opens, so without a rule for popups it
        // would receive Enter.
        field.Focus();
        PopupManager.Instance.OpenNotification("Listen", () => triggered.Add("dialog"));
        // Waits well beyond the time in which a new popup ignores Enter, as
        // EnterIsIgnoredOnNewPopup checks.
        scene.Step(60);
        scene.Press(Key.Enter);
        Assert.Equal(["dialog"], triggered);
    }

    [Fact]
    public void BackKeyClosesDropDownBeforeScreen()
    {
        using var scene = new MenuScene();
        var screen = scene.AddTestPanel(PanelType.ShopScreen);
        scene.Panels.OpenOver(PanelType.ShopScreen);
        var list = World.Assets.Template("ui/common/drop_down")!.Create(screen.Transform).Get<DropDown>()!;
        list.Open();
        // The first press may close only the list. The screen below it must still be the current
        // panel 30 steps later, and only the second press closes it.
        scene.Press(Key.Escape);
        scene.Step(30);
        Assert.Equal((false, PanelType.ShopScreen), (list.IsOpen, scene.Panels.CurrentPanel));
        scene.Press(Key.Escape);
        Assert.Equal(PanelType.None, scene.Panels.CurrentPanel);
    }

    [Fact]
    public void SelectionReportsOnlyRealChanges()
    {
        var (selection, changes) = (new SelectController("first"), new List<string>());
        selection.Changed += () => changes.Add($"{selection.LastKey}>{selection.CurrentKey}");
        // Selecting the current key again and deselecting a key that isn't current must both stay
        // silent. Only the calls with "second" raise the event, and after the last one there is no
        // current key.
        selection.Select("first");
        selection.Select("second");
        selection.Deselect("first");
        selection.Deselect("second");
        Assert.Equal(["first>second", "second>"], changes);
    }

    [Fact]
    public void ListEntriesSlideInAndOut()
    {
        using var scene = new MenuScene();
        var list = World.Assets.Template("ui/gallery/slide_list")!.Create(MainMenuCanvas.Instance!.Transform);
        var entries = list.Child("scrollParent")!;
        var button = list.Child("starter")!.Get<Button>()!;
        Assert.False(entries.ActiveSelf);
        button.Click();
        scene.Step(12);
        // Both entries have reached their final places after 12 steps, 68 units apart.
        Assert.Equal([-96, -164], GetHeights());
        // Choosing an entry moves the mark to it, so the other entry must lose its mark.
        entries.Child("level")!.Get<Button>()!.Click();
        Assert.Equal([false, true], new[] { "rarity", "level" }.Select(name => entries.Child($"{name}/mark")!.ActiveSelf));
        button.Click();
        scene.Step(12);
        Assert.False(entries.ActiveSelf);
        // Opening the list again must lead to the same heights. An offset left over from sliding
        // out would add up here.
        button.Click();
        scene.Step(12);
        Assert.Equal([-96, -164], GetHeights());

        IEnumerable<float> GetHeights() => MenuScene.FindActive<DropDownEntry>(entries).Select(entry => entry.Rect.AnchoredPosition.Y);
    }

    /// <summary>Ripple objects are reused once their animation is over.</summary>
    [Fact]
    public void EveryPressShowsRipple()
    {
        using var world = new GameWorld();
        var touches = Template.FromText("<object name='touches'><Canvas /><TouchRipples effectTemplate='ui/menu/touch' /></object>", "touches").Create();
        // Each call takes two steps, so all six presses fall within 12 steps. No animation is over
        // by then, and every press needs an object of its own.
        for (var i = 0; i < 6; i++) PressAndRelease();
        Assert.Equal(6, touches.Transform.ChildCount);
        world.Step(60);
        // After 60 steps the six ripples are finished. The next six presses must reuse them, so
        // the child count stays at 6.
        for (var i = 0; i < 6; i++) PressAndRelease();
        Assert.Equal(6, touches.Transform.ChildCount);

        void PressAndRelease()
        {
            // The step between pressing and lifting lets the world see the finger down. Without
            // it, both changes would fall into the same step.
            world.Input.PressAt(300, 200);
            world.Step();
            world.Input.Lift();
            world.Step();
        }
    }

    [Fact]
    public void OneTabHasFocusAndAllPagesRefresh()
    {
        using var scene = new MenuScene();
        var pages = Template.FromText("""
            <object name="pages">
              <TabBar allTabs="first, second" />
              <object name="first"><DiaryTab content="page" /><object name="page"><DiaryPage /></object></object>
              <object name="second"><DiaryTab content="page" /><object name="page"><DiaryPage /></object></object>
            </object>
            """, "pages").Create(MainMenuCanvas.Instance!.Transform);
        // The bar has to be set up before its tabs are clicked.
        pages.Get<TabBar>()!.Init();
        var (first, second) = (pages.Child("first")!.Get<DiaryTab>()!, pages.Child("second")!.Get<DiaryTab>()!);
        first.ClickButton();
        // Clicking the second tab must also take the focus from the first, which isn't told
        // directly by the test.
        second.ClickButton();
        Assert.Equal((false, true), (first.HasFocus, second.HasFocus));
        // Refreshing the bar has to reach the page of the unfocused tab too, so both counters end
        // at 2.
        pages.Get<TabBar>()!.Refresh();
        Assert.Equal((2, 2), (((DiaryPage)first.Content!).RefreshCount, ((DiaryPage)second.Content!).RefreshCount));
    }

    [Fact]
    public void WheelStopsAtDrawnSlot()
    {
        using var scene = new MenuScene();
        var wheel = World.Assets.Template("ui/menu/wheel")!.Create(MainMenuCanvas.Instance!.Transform).Get<SpinWheel>()!;
        var prizes = wheel.Object.Child("slotContent")!.Transform;
        var drawnSlots = new List<int>();
        // The repeated 3 checks a spin to the slot where the wheel already stands. It must still
        // turn and report its prize.
        foreach (var slot in (int[])[3, 3, 0, 7])
        {
            wheel.SpinTo(slot, () => drawnSlots.Add(slot));
            // A request during a spin must be ignored: 5 never appears among the drawn slots, and
            // the wheel stops at the first target.
            wheel.SpinTo(5, () => drawnSlots.Add(5));
            scene.Step(400);
            // The drawn prize is upright, below the pointer.
            Assert.Equal(1, prizes.Child(slot).Up.Y, 3);
        }
        Assert.Equal([3, 3, 0, 7], drawnSlots);

        wheel.SpinTo(1, () => drawnSlots.Add(1));
        scene.Step(30);
        // Stopping in the middle of a spin drops its callback, so the count stays at 4. It also
        // frees the wheel for the next spin, which works without a callback.
        wheel.Stop();
        wheel.SpinTo(2);
        scene.Step(400);
        Assert.Equal(1, prizes.Child(2).Up.Y, 3);
        Assert.Equal(4, drawnSlots.Count);
    }

    [Fact]
    public void IndexReturnsToPreviousValue()
    {
        using var world = new GameWorld();
        var number = new SceneObject("number").Add<ObservableIndex>();
        var changes = 0;
        // Set before the handler is added, so this change isn't counted.
        number.Index = 2;
        number.Changed += () => changes++;
        number.Index = 5;
        // Goes back from 5 to 2 without raising the event. Setting 2 again is no change either, so
        // only the step from 2 to 5 counts.
        number.RestoreLastIndex();
        number.Index = 2;
        Assert.Equal((2, 1), (number.Index, changes));
    }

    /// <summary>An effect that is shown again while it fades out regains its full opacity.</summary>
    [Fact]
    public void ReshownEffectRegainsItsColor()
    {
        using var world = new GameWorld();
        var shield = Template.FromText("""
            <object name="shield">
              <SmoothVfxDisplay />
              <object name="sparks"><ParticleEmitter sprite="fx/star" loops="true" rate="60" color="#FF8000C0" /></object>
            </object>
            """, "shield").Create();
        var (display, sparks) = (shield.Get<SmoothVfxDisplay>()!, shield.GetInChildren<ParticleEmitter>()!);
        // Remembered before the first display, as fading changes the emitter's own color.
        var color = sparks.Color;
        display.ShowVfx();
        world.Step(20);
        display.HideVfx();
        world.Step(30);
        Assert.True(sparks.Color.A < color.A);
        // Shown again in the middle of the fade. If the display took the faded color as its new
        // base, the effect would stay too transparent.
        display.ShowVfx();
        world.Step(60);
        Assert.Equal((color, true), (sparks.Color, sparks.ParticleCount > 0));
        display.HideVfx();
        // The emitter loops, so it runs out of particles only if hiding really stops it.
        world.Step(70);
        Assert.Equal(0, sparks.ParticleCount);
    }

    /// <summary>Test tab that records whether it has the focus.</summary>
    public sealed class DiaryTab : BaseTab
    {
        /// <summary>
        /// Holds the result of the latest Focus or Unfocus call, which shows whether the bar
        /// informed this tab.
        /// </summary>
        public bool HasFocus { get; private set; }

        public override void Focus() => HasFocus = true;

        public override void Unfocus() => HasFocus = false;

        public override void SetBadge(bool isActive) { }
    }

    /// <summary>Test page that counts its refreshes.</summary>
    public sealed class DiaryPage : TabPage
    {
        /// <summary>
        /// Only Refresh raises this, so the value is the exact number of calls.
        /// </summary>
        public int RefreshCount { get; private set; }

        public override bool HasBadge => false;

        public override void Refresh() => RefreshCount++;

        public override void UpdateBadge() { }

        protected override void Init() { }
    }
}
