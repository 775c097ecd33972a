using System.Numerics;

namespace Eightfold.Engine.Tests;

public class UiInputTests
{
    [Fact]
    public void PressThatEndsOutsideIsNoClick()
    {
        using var screen = new UiTestWorld();
        var clicks = new List<string>();
        var left = screen.AddElement<Button>("left", new Area(-300, 0, 100, 100));
        var right = screen.AddElement<Button>("right", new Area(200, 0, 100, 100));
        left.Clicked.Add(_ => clicks.Add("left"));
        right.Clicked.Add(_ => clicks.Add("right"));
        screen.Step();

        screen.PressAt(left);
        Assert.Equal(ControlState.Pressed, left.State);
        screen.MoveTo(right);
        Assert.Equal((ControlState.Normal, ControlState.Normal), (left.State, right.State));
        screen.Lift();
        Assert.Empty(clicks);

        screen.Click(right);
        Assert.Equal(["right"], clicks);
        Assert.Equal(ControlState.Hovered, right.State);
    }

    /// <summary>The window releases mouse and keys when it loses the focus, for example if the player switches to another program.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PressThatEndsWithTheWindowsFocusIsNoClick(bool usesKey)
    {
        using var screen = new UiTestWorld();
        var button = screen.AddElement<Button>("button", new Area(0, 0, 100, 100));
        var clicks = 0;
        button.Clicked.Add(_ => clicks++);
        screen.Step();
        screen.Tap(Key.Up);
        if (usesKey) screen.Input.Hold(Key.Enter);
        else screen.PressAt(button);
        screen.Step();
        Assert.Equal(ControlState.Pressed, button.State);
        World.SetFocus(false);
        screen.Input.Release(Key.Enter);
        screen.Lift();
        Assert.Equal(0, clicks);
        World.SetFocus(true);
        screen.Click(button);
        Assert.Equal(1, clicks);
    }

    /// <summary>A button that closes a window has the same sound as the window. Together they would be heard as an echo.</summary>
    [Fact]
    public void ClickDoesNotRepeatTheSoundOfThePress()
    {
        using var screen = new UiTestWorld();
        var sound = World.Assets.Get<SoundClip>("ui/click")!;
        var window = screen.AddElement<SoundSource>("window", new Area(0, 0, 900, 900));
        var button = screen.AddElement<Button>("button", new Area(0, 0, 100, 100), configure: button => button.Sound = sound);
        button.Clicked.Add(_ => window.PlayOnce(sound));
        screen.Step();
        screen.PressAt(button);
        screen.Step(6);
        screen.Lift();
        Assert.False(window.IsPlaying);
        screen.Step();
        window.PlayOnce(sound);
        Assert.True(window.IsPlaying);
    }

    /// <summary>
    /// Images that appear with a click in a menu are never missing, not even in the first frame. A battle goes on without
    /// them, and so does a list whose new images are scrolled out of view.
    /// </summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void ClickInMenuWaitsForVisibleImages(bool isMenu, bool isInView)
    {
        using var screen = new UiTestWorld();
        screen.Root.Object.Get<Canvas>()!.WaitsForImages = isMenu;
        var button = screen.AddElement<Button>("button", new Area(-300, 0, 100, 100));
        var list = screen.AddElement("list", new Area(0, 0, 100, 100));
        list.Object.Add<ClipArea>();
        var image = screen.AddElement("row", new Area(0, isInView ? 0 : 200, 100, 100), list).Object.Add<Image>();
        var waits = isMenu && isInView;
        using var isClicked = new ManualResetEventSlim();
        button.Clicked.Add(_ =>
            image.Sprite = World.Assets.Atlas.CreateSprite("slow", new Vector2(64), _ => isClicked.Wait(millisecondsTimeout: waits ? 10 : 60_000)));
        screen.Step();
        screen.Click(button);
        Assert.Equal(waits, image.Sprite!.IsReady);
        isClicked.Set();
        World.Assets.Atlas.WaitForAll();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ButtonThatShrinksWhenPressedCanBeClickedAtItsEdge(bool isOnPanel)
    {
        using var screen = new UiTestWorld();
        var background = screen.AddElement<UiGroup>("background", new Area(-300, -300, 600, 600));
        var button = screen.AddElement<Button>("button", new Area(0, 0, 200, 200), isOnPanel ? background.Transform : null);
        button.Object.Add<StatePose>(pose => pose.Pressed = new Vector3(0, 0, 0.5f));
        var clicks = 0;
        button.Clicked.Add(_ => clicks++);
        screen.Step();
        var edge = new Vector2(95, 0);
        screen.MoveTo(button, edge);
        screen.Input.PressAt(World.Input.Pointers[0].Position.X, World.Input.Pointers[0].Position.Y);
        screen.Step(30);
        Assert.Equal(ControlState.Pressed, button.State);
        screen.Lift();
        Assert.Equal(1, clicks);
    }

    /// <summary>The pressed scale is relative to the button's own scale, which can be small or mirrored.</summary>
    [Fact]
    public void PressedScaleIsRelativeToTheButtonsScale()
    {
        using var screen = new UiTestWorld();
        var button = screen.AddElement<Button>("button", new Area(0, 0, 200, 200));
        button.Transform.LocalScale = new Vector3(-0.5f, 0.5f, 1);
        button.Object.Add<StatePose>(pose => pose.Pressed = new Vector3(0, 0, 0.5f));
        screen.Step();
        var before = button.Transform.WorldScale;
        screen.PressAt(button);
        screen.Step(30);
        Assert.Equal((before.X / 2, before.Y / 2), (button.Transform.WorldScale.X, button.Transform.WorldScale.Y));
        screen.Lift();
        screen.Input.MoveTo(0, 0);
        screen.Step(30);
        Assert.Equal(before, button.Transform.WorldScale);
    }

    [Fact]
    public void ChangedStateSpriteIsShownImmediately()
    {
        using var screen = new UiTestWorld();
        var button = screen.AddElement<Button>("button", new Area(0, 0, 200, 200));
        var (gold, plain) = (new Sprite("gold", Vector2.One), new Sprite("plain", Vector2.One));
        var stateSprites = button.Object.Add<StateSprites>(stateSprites => stateSprites.Hovered = gold);
        screen.Step();
        screen.MoveTo(button);
        Assert.Equal(gold, button.Object.Get<Image>()!.StateSprite);
        stateSprites.Hovered = plain;
        Assert.Equal(plain, button.Object.Get<Image>()!.StateSprite);
    }

    [Fact]
    public void RestingMouseHoversNothingWhileKeysAreUsed()
    {
        using var screen = new UiTestWorld();
        var left = screen.AddElement<Button>("left", new Area(-300, 0, 100, 100));
        var right = screen.AddElement<Button>("right", new Area(200, 0, 100, 100));
        screen.MoveTo(left);
        right.Focus();
        screen.Tap(Key.Up);
        Assert.Equal((ControlState.Normal, ControlState.Hovered), (left.State, right.State));
        screen.MoveTo(left, Vector2.One);
        Assert.Equal(ControlState.Hovered, left.State);
    }

    /// <summary>
    /// The last known position of the mouse is still over the button. If the mouse returns there without moving, for
    /// example because another program has covered the window for a moment, the button is hovered again.
    /// </summary>
    [Fact]
    public void MouseOutsideTheWindowHoversNothing()
    {
        using var screen = new UiTestWorld();
        var button = screen.AddElement<Button>("button", new Area(-300, 0, 100, 100));
        screen.Step();
        screen.MoveTo(button);
        screen.Input.IsMouseOutside = true;
        screen.Step();
        Assert.Equal(ControlState.Normal, button.State);
        screen.Input.IsMouseOutside = false;
        screen.Step();
        Assert.Equal(ControlState.Hovered, button.State);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void SecondTouchOnlyPressesWithMultiTouch(bool isMultiTouch)
    {
        using var screen = new UiTestWorld();
        var buttons = new[] { -300, 300 }.Select(x => screen.AddElement<Button>($"at {x}", new Area(x, 0, 100, 100))).ToList();
        World.Pointers.IsMultiTouch = isMultiTouch;
        screen.Step();
        screen.PressAt(buttons[0], pointer: 1);
        screen.PressAt(buttons[1], pointer: 2);
        Assert.Equal((ControlState.Pressed, isMultiTouch), (buttons[0].State, buttons[1].State == ControlState.Pressed));
    }

    [Fact]
    public void PressOnTheUiDoesNotReachTheGame()
    {
        using var screen = new UiTestWorld();
        var panel = screen.AddElement<UiGroup>("panel", new Area(-100, -100, 200, 200));
        World.Input.Bind("shoot", Key.MouseLeft);
        screen.Step();

        screen.PressAt(panel);
        Assert.True(World.Input.Pointers[0].IsHandled);
        Assert.False(World.Input["shoot"].IsHeld);
        screen.MoveTo(panel, new Vector2(600, 0));
        Assert.False(World.Input["shoot"].IsHeld);
        screen.Lift();

        screen.MoveTo(panel, new Vector2(600, 0));
        screen.Input.PressAt(1800, 540);
        screen.Step();
        Assert.True(World.Input["shoot"].IsHeld);

        // A press that started in the game stays with the game, even when the pointer moves over the UI.
        screen.MoveTo(panel);
        Assert.True(World.Input["shoot"].IsHeld);
        screen.Lift();
        panel.TakesPointer = false;
        screen.PressAt(panel);
        Assert.True(World.Input["shoot"].IsHeld);
    }

    /// <summary>
    /// Neither the second press of a double click nor an attack in a battle may answer a dialog that has just opened.
    /// Once the player moves to another button, clicks count immediately.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void DoubleClickDoesNotAnswerTheDialogItOpens(bool opensByButton)
    {
        using var screen = new UiTestWorld();
        var answers = new List<string>();
        var button = screen.AddElement<Button>("delete", new Area(300, 0, 200, 60));
        var dialog = screen.AddElement<UiGroup>("question", new Area(-960, -540, 1920, 1080));
        dialog.Object.ActiveSelf = false;
        Add("yes", x: 300);
        var no = Add("no", x: -300);
        button.Clicked.Add(_ => Ask());
        screen.Step();
        button.Object.ActiveSelf = opensByButton;
        screen.Click(button);
        if (!opensByButton) Ask();
        // On a slow machine, the dialog can take longer to open than a double click lasts.
        World.RunFrame(hitchSeconds: 2);
        screen.Click(button);
        Assert.Empty(answers);
        screen.Click(no);
        screen.Click(no);
        screen.Click(button);
        Assert.Equal(["no", "no", "yes"], answers);

        void Ask()
        {
            dialog.Object.ActiveSelf = true;
            World.Pointers.Focus.OnWindowShown(dialog.Object, seconds: 0.5);
        }
        Button Add(string answer, float x) =>
            screen.AddElement<Button>(answer, new Area(x, 0, 200, 60), dialog.Transform, button => button.Clicked.Add(_ => answers.Add(answer)));
    }

    /// <summary>A click on the screen below must not close a window that opens by itself, before the player has read it.</summary>
    [Fact]
    public void ClickBesideAnOpeningWindowDoesNotCloseIt()
    {
        using var screen = new UiTestWorld();
        var presses = new List<string>();
        var window = screen.AddElement("window", new Area(-960, -540, 1920, 1080));
        Add("shade", new Area(-960, -540, 1920, 1080));
        var (yes, beside) = (Add("yes", new Area(-100, -200, 400, 400)), screen.AddElement("beside", new Area(600, 0, 10, 10), window).Object.Add<UiGroup>());
        World.Pointers.Focus.OnWindowShown(window.Object, seconds: 0.5);
        screen.Step();
        screen.Click(beside);
        Assert.Empty(presses);
        screen.Click(yes);
        screen.Step(30);
        screen.Click(beside);
        Assert.Equal(["yes", "shade"], presses);

        Button Add(string name, Area area) => screen.AddElement<Button>(name, area, window, button => button.Clicked.Add(_ => presses.Add(name)));
    }

    /// <summary>Where one screen has its back button, the next one may have another button. Buttons that both screens share may move.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void DoubleClickPressesNothingOnTheNextScreen(bool isOnBothScreens)
    {
        using var screen = new UiTestWorld();
        var clicks = new List<string>();
        var back = Add("back");
        var player = Add("player");
        player.Object.ActiveSelf = false;
        back.Clicked.Add(_ => (back.Object.ActiveSelf, player.Object.ActiveSelf, back.Rect.AnchoredPosition) = (isOnBothScreens, true, new Vector2(500, 0)));
        screen.Step();
        screen.Click(back);
        screen.Click(player);
        Assert.Equal(["back"], clicks);
        screen.Step(30);
        screen.Click(player);
        screen.Click(player);
        Assert.Equal(["back", "player", "player"], clicks);

        Button Add(string name) => screen.AddElement<Button>(name, new Area(0, 0, 200, 60), null, button => button.Clicked.Add(_ => clicks.Add(name)));
    }

    /// <summary>
    /// The second press of Enter must not reach the next page, whether or not the first button stays visible there.
    /// After 0.3 s, Enter works on the new page.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void DoubleEnterPressesNothingOnTheNextPage(bool staysVisible)
    {
        using var screen = new UiTestWorld();
        var presses = new List<string>();
        var (war, fight) = (Add("war", x: 0), Add("fight", x: 300));
        fight.Object.ActiveSelf = false;
        war.Clicked.Add(_ => (war.Object.ActiveSelf, war.IsDefault, fight.Object.ActiveSelf) = (staysVisible, false, true));
        screen.Step();
        screen.Tap(Key.Enter);
        screen.Tap(Key.Enter);
        Assert.Equal(["war"], presses);
        screen.Step(18);
        screen.Tap(Key.Enter);
        screen.Tap(Key.Enter);
        Assert.Equal(["war", "fight", "fight"], presses);

        Button Add(string name, float x) => screen.AddElement<Button>(name, new Area(x, 0, 200, 60), null, button =>
        {
            (button.IsDefault, button.ShortcutKeys) = (true, [Key.Enter]);
            button.Clicked.Add(_ => presses.Add(name));
        });
    }

    /// <summary>
    /// A "+" button has to count every click. A button that opens and closes a card ignores the second one, which would
    /// close the card immediately.
    /// </summary>
    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void DoubleClickCanCountAsOneClick(bool ignoresDoubleClicks, int expected)
    {
        using var screen = new UiTestWorld();
        var clicks = 0;
        var button = screen.AddElement<Button>("button", new Area(0, 0, 200, 60), null, button => button.Clicked.Add(_ => clicks++));
        button.IgnoresDoubleClicks = ignoresDoubleClicks;
        screen.Step();
        screen.Click(button);
        screen.Click(button);
        Assert.Equal(expected, clicks);
        screen.Step(30);
        button.Focus();
        screen.Tap(Key.Right);
        screen.Tap(Key.Enter);
        screen.Tap(Key.Enter);
        Assert.Equal(2 * expected, clicks);

        var toggle = screen.AddElement<Toggle>("toggle", new Area(0, 200, 200, 60));
        screen.Step();
        screen.Click(toggle);
        screen.Click(toggle);
        Assert.True(toggle.On);
    }

    [Fact]
    public void TopmostButtonGetsThePress()
    {
        using var screen = new UiTestWorld();
        var clicks = new List<string>();
        Button Add(string name, Transform? parent = null)
        {
            var button = screen.AddElement<Button>(name, new Area(-50, -50, 100, 100), parent);
            button.Clicked.Add(_ => clicks.Add(name));
            return button;
        }
        var raised = screen.AddElement("raised", new Area(0, 0, 0, 0));
        var first = Add("first", raised);
        Add("second");
        screen.Step();
        screen.Click(first);

        raised.Object.Add<Canvas>().Order = 5;
        screen.Step(30);
        screen.Click(first);
        Assert.Equal(["second", "first"], clicks);
    }

    [Fact]
    public void HeldButtonRepeatsAndDisabledButtonDoesNothing()
    {
        using var screen = new UiTestWorld();
        var clicks = 0;
        var plus = screen.AddElement<Button>("plus", new Area(0, 0, 100, 100), configure: button => button.RepeatAfter = 0.5f);
        plus.Clicked.Add(_ => clicks++);
        screen.Step();
        screen.Click(plus);
        Assert.Equal(1, clicks);

        screen.PressAt(plus);
        screen.Step(29);
        Assert.Equal(1, clicks);
        screen.Step(15);
        // Repeats that would have been due during a hitch are skipped.
        World.RunFrame(hitchSeconds: 5);
        screen.Step(17);
        screen.Lift();
        Assert.InRange(clicks, 6, 7);

        // Repeats that would have been due while the pointer was beside the button are skipped, too.
        clicks = 0;
        screen.PressAt(plus);
        screen.MoveTo(plus, new Vector2(300, 0));
        screen.Step(90);
        screen.MoveTo(plus);
        screen.Step(5);
        screen.Lift();
        Assert.Equal(1, clicks);

        clicks = 0;
        var group = screen.Root.Object.Add<UiGroup>();
        group.Interactable = false;
        Assert.Equal(ControlState.Disabled, plus.State);
        screen.Click(plus);
        Assert.Equal(0, clicks);
    }

    /// <summary>Otherwise the button would stay pressed, and repeat its click once it has the focus again.</summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void ButtonIsReleasedWhenItLosesTheFocusOrIsDisabled(bool movesFocus, int expected)
    {
        using var screen = new UiTestWorld();
        var clicks = 0;
        var plus = screen.AddElement<Button>("plus", new Area(0, 0, 100, 100), configure: button => button.RepeatAfter = 0.5f);
        screen.AddElement<Button>("beside", new Area(300, 0, 100, 100));
        plus.Clicked.Add(_ => clicks++);
        plus.Focus();
        screen.Step();
        screen.Tap(Key.Right);
        screen.Input.Hold(Key.Enter);
        screen.Step();
        if (movesFocus) screen.Tap(Key.Right);
        else plus.Interactable = false;
        screen.Step();
        screen.Input.Release(Key.Enter);
        screen.Step();
        plus.Interactable = true;
        plus.Focus();
        screen.Step(60);
        Assert.Equal((ControlState.Hovered, expected), (plus.State, clicks));
    }

    [Fact]
    public void ReplacedListenersAreRestored()
    {
        using var screen = new UiTestWorld();
        var calls = new List<string>();
        var button = screen.AddElement<Button>("button", new Area(0, 0, 100, 100));
        button.Clicked.Add(_ => calls.Add("own"));
        var replacement = button.Clicked.Replace(_ => calls.Add("lesson"));
        button.Click();
        replacement.Dispose();
        button.Click();
        Assert.Equal(["lesson", "own"], calls);
    }

    [Fact]
    public void DragInAScrollViewIsNoClick()
    {
        using var screen = new UiTestWorld();
        var clicks = 0;
        var view = ScrollTests.CreateView(screen, contentHeight: 2000);
        var row = screen.AddElement<Button>("row", new Area(-200, 900, 400, 80), view.Content);
        row.Clicked.Add(_ => clicks++);
        screen.Step();
        screen.PressAt(row);
        screen.Input.MoveTo(960, 400);
        screen.Step();
        screen.Input.MoveTo(960, 300);
        screen.Step();
        Assert.Equal(88, view.Position.Y);
        screen.Lift();
        Assert.Equal(0, clicks);
    }

    /// <summary>Nobody drags exactly along the axis of a list. A drag beside it is still a click.</summary>
    [Theory]
    [InlineData(40, 30, 18, 0)]
    [InlineData(40, 8, 0, 1)]
    public void ListFollowsDiagonalDrag(int x, int y, float expectedPosition, int expectedClicks)
    {
        using var screen = new UiTestWorld();
        var clicks = 0;
        var view = ScrollTests.CreateView(screen, contentHeight: 2000);
        var row = screen.AddElement<Button>("row", new Area(-200, 900, 400, 80), view.Content);
        row.Clicked.Add(_ => clicks++);
        screen.Step();
        screen.PressAt(row);
        var start = World.Input.Pointers[0].Position;
        for (var i = 1; i <= 10; i++)
        {
            screen.Input.MoveTo(start.X + x * i / 10f, start.Y - y * i / 10f);
            screen.Step();
        }
        Assert.Equal(expectedPosition, view.Position.Y, 0.01f);
        screen.Lift();
        Assert.Equal(expectedClicks, clicks);
    }

    /// <summary>The wheel moves the pressed row away, and another one below the pointer.</summary>
    [Fact]
    public void ScrollingDuringAPressIsNoClick()
    {
        using var screen = new UiTestWorld();
        var clicks = new List<int>();
        var view = ScrollTests.CreateView(screen, contentHeight: 2000);
        for (var i = 0; i < 20; i++)
        {
            var index = i;
            screen.AddElement<Button>($"row {i}", new Area(-200, 900 - 100 * i, 400, 100), view.Content).Clicked.Add(_ => clicks.Add(index));
        }
        view.Position = new Vector2(0, 600);
        screen.Step();
        screen.PressAt(view);
        screen.Input.Wheel = new Vector2(0, 1);
        screen.Step(60);
        Assert.Equal(460, view.Position.Y);
        screen.Lift();
        Assert.Empty(clicks);
    }

    [Fact]
    public void ArrowKeysNavigateMenusButNotBelowADialog()
    {
        using var screen = new UiTestWorld();
        var clicks = new List<string>();
        Button Add(string name, float x, float y, Transform? parent = null)
        {
            var button = screen.AddElement<Button>(name, new Area(x, y, 100, 60), parent);
            button.Clicked.Add(_ => clicks.Add(name));
            return button;
        }
        Add("a", -400, 100);
        Add("b", -200, 100);
        Add("c", -380, -100);
        screen.Step();
        screen.Tap(Key.Down);
        screen.Input.Hold(Key.Alt);
        screen.Tap(Key.Enter);
        screen.Input.Release(Key.Alt);
        Assert.Empty(clicks);
        screen.Tap(Key.Enter);
        screen.Tap(Key.Right);
        screen.Tap(Key.Enter);
        screen.Tap(Key.Down);
        screen.Tap(Key.Enter);
        Assert.Equal(["a", "b", "c"], clicks);

        clicks.Clear();
        var cover = screen.AddElement<UiGroup>("cover", new Area(-960, -540, 1920, 1080));
        Add("yes", 800, 400, cover.Transform);
        screen.Step();
        screen.Tap(Key.Enter);
        Assert.Empty(clicks);
        screen.Tap(Key.Right);
        screen.Tap(Key.Left);
        screen.Tap(Key.Enter);
        Assert.Equal(["yes"], clicks);
    }

    /// <summary>
    /// Inside a list, the arrow keys continue to its end. From outside, they only reach its visible rows, and never
    /// controls beyond the screen.
    /// </summary>
    [Fact]
    public void ArrowKeysOnlyScrollTheListThatHasTheFocus()
    {
        using var screen = new UiTestWorld();
        var view = ScrollTests.CreateView(screen, contentHeight: 800);
        for (var row = 0; row < 8; row++) screen.AddElement<Button>($"row{row}", new Area(-200, 300 - row * 100, 400, 90), view.Content);
        screen.AddElement<Button>("away", new Area(1000, 0, 100, 60));
        screen.AddElement<Button>("lower", new Area(-100, -400, 200, 60));
        screen.AddElement<Button>("below", new Area(-100, -280, 200, 60)).Focus();
        screen.Step();
        Assert.Equal("below lower below row3 row4 row5 row5", PressKeysAndGetFocus(screen, Key.Down, Key.Down, Key.Up, Key.Up, Key.Down, Key.Down, Key.Right));
        Assert.Equal(200, view.Position.Y, 20f);
    }

    /// <summary>The card extends further to the left, or is nearer, but is below the row.</summary>
    [Theory]
    [InlineData(-800, 0, 1600, 300)]
    [InlineData(320, 200, 70, 72)]
    public void ArrowKeysStayInARowAboveACard(float x, float y, float width, float height)
    {
        using var screen = new UiTestWorld();
        screen.AddElement<Button>("card", new Area(x, y, width, height));
        screen.AddElement<Button>("gold", new Area(100, 320, 40, 40));
        screen.AddElement<Button>("gems", new Area(400, 320, 40, 40)).Focus();
        screen.Step();
        Assert.Equal("gems gold card", PressKeysAndGetFocus(screen, Key.Left, Key.Left, Key.Down));
    }

    /// <summary>A tall panel beside a column often has a control slightly above the column's first button. The up key must not lead there.</summary>
    [Fact]
    public void UpKeyDoesNotLeadToAPanelBeside()
    {
        using var screen = new UiTestWorld();
        var board = screen.AddElement<UiGroup>("board", new Area(100, -400, 600, 800)).Transform;
        screen.AddElement<Button>("higher", new Area(400, 60, 100, 40), board);
        screen.AddElement<Button>("level", new Area(400, 0, 100, 40), board);
        screen.AddElement<Button>("below", new Area(-700, -100, 300, 50));
        screen.AddElement<Button>("first", new Area(-700, 0, 300, 50)).Focus();
        screen.Step();
        Assert.Equal("first first level below first", PressKeysAndGetFocus(screen, Key.Up, Key.Up, Key.Right, Key.Down, Key.Up));
    }

    /// <summary>
    /// Enter presses the default button while no control has the focus. So the first arrow key has to start there:
    /// players who turned to "no" and pressed Enter bought the item.
    /// </summary>
    [Theory]
    [InlineData(Key.Left, "no")]
    [InlineData(Key.Right, "yes")]
    [InlineData(Key.Up, "yes")]
    public void FirstArrowKeyStartsAtTheDefaultButton(Key key, string expected)
    {
        using var screen = new UiTestWorld();
        screen.AddElement<Button>("above", new Area(-400, 200, 100, 60));
        screen.AddElement<Button>("no", new Area(-312, 0, 300, 88));
        screen.AddElement<Button>("yes", new Area(12, 0, 300, 88)).IsDefault = true;
        screen.Step();
        Assert.Equal(expected, PressKeysAndGetFocus(screen, key));
    }

    /// <summary>
    /// The focused button can be disabled, deactivated or covered. Navigation must not restart at the back button then,
    /// where Enter would leave the screen.
    /// </summary>
    [Theory]
    [InlineData("off")]
    [InlineData("gone")]
    [InlineData("covered")]
    public void NavigationContinuesFromAButtonThatBecameUnavailable(string cause)
    {
        using var screen = new UiTestWorld();
        var pressCount = 0;
        var window = screen.AddElement<UiGroup>("window", new Area(-960, -540, 1920, 1080)).Transform;
        screen.AddElement<Button>("back", new Area(-900, 400, 80, 80), window).Clicked.Add(_ => pressCount++);
        screen.AddElement<Button>("next", new Area(300, 0, 200, 60), window);
        var gift = screen.AddElement<Button>("gift", new Area(0, 0, 200, 60), window, button => button.Clicked.Add(_ => pressCount++));
        var overlay = screen.AddElement<UiGroup>("thanks", new Area(0, 0, 200, 60)).Object;
        overlay.ActiveSelf = false;
        gift.Focus();
        screen.Step();
        Assert.Equal("gift", PressKeysAndGetFocus(screen, Key.Up));
        screen.Tap(Key.Enter);
        foreach (var key in (Key[])[Key.Right, Key.Left, Key.Down])
        {
            gift.Focus();
            SetAvailable(isAvailable: false);
            screen.Step(30);
            screen.Tap(Key.Enter);
            Assert.Equal("next", PressKeysAndGetFocus(screen, key));
            SetAvailable(isAvailable: true);
        }
        Assert.Equal(1, pressCount);

        // A button that becomes available again keeps the focus.
        gift.Focus();
        SetAvailable(isAvailable: false);
        screen.Step();
        SetAvailable(isAvailable: true);
        screen.Step();
        Assert.Equal("gift", PressKeysAndGetFocus(screen, Key.Down));

        // Navigation doesn't continue below a window that has opened since, and starts over when that window closes.
        gift.Focus();
        SetAvailable(isAvailable: false);
        var cover = screen.AddElement<UiGroup>("cover", new Area(-960, -540, 1920, 1080));
        screen.AddElement<Button>("yes", new Area(300, 0, 200, 60), cover.Transform);
        screen.AddElement<Button>("no", new Area(-600, 0, 200, 60), cover.Transform).IsDefault = true;
        screen.Step();
        Assert.Equal("no", PressKeysAndGetFocus(screen, Key.Up));
        cover.Object.ActiveSelf = false;
        screen.Step();
        Assert.Equal("back", PressKeysAndGetFocus(screen, Key.Up));

        void SetAvailable(bool isAvailable)
        {
            if (cause == "off") gift.Interactable = isAvailable;
            else if (cause == "gone") gift.Object.ActiveSelf = isAvailable;
            else overlay.ActiveSelf = !isAvailable;
        }
    }

    /// <summary>
    /// Presses the keys one by one, and returns the focused control after each. The first key usually only shows the
    /// current focus.
    /// </summary>
    private static string PressKeysAndGetFocus(UiTestWorld screen, params Key[] keys) => string.Join(' ', keys.Select(key =>
    {
        screen.Tap(key);
        screen.Step(12);
        return World.Pointers.Focus.Control!.Name;
    }));
}
