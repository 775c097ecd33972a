/*
 * Drives a simulated screen with pointer and key input and checks which buttons react, how they
 * look and where the focus goes. Each test makes its own Screen, places controls by areas measured
 * from the centre with y pointing up, sends input, steps frames and compares what the listeners
 * recorded. Frames run at 60 a second, so Step(30) lets half a second pass, which matters for
 * double clicks, repeats and windows that have just opened. The tests of arrow keys mostly go
 * through Follow, which turns a series of keys into the names of the controls that had the focus.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests;

public class PressTests
{
    /// <summary>
    /// A press belongs to the button it began on. Leaving that button returns it to Normal, and
    /// right stays Normal too, because a pointer that is busy with another button's press doesn't
    /// hover it.
    /// </summary>
    [Fact]
    public void APressThatEndsElsewhereClicksNothing()
    {
        using var screen = new Screen();
        var clicks = new List<string>();
        var left = screen.Place<Button>("left", new Area(-300, 0, 100, 100));
        var right = screen.Place<Button>("right", new Area(200, 0, 100, 100));
        left.Clicked.Add(_ => clicks.Add("left"));
        right.Clicked.Add(_ => clicks.Add("right"));
        screen.Step();

        screen.PressAt(left);
        Assert.Equal(ControlState.Pressed, left.State);
        screen.MoveTo(right);
        Assert.Equal((ControlState.Normal, ControlState.Normal), (left.State, right.State));
        screen.Lift();
        Assert.Empty(clicks);

        // A full click on right shows that the abandoned press left nothing behind that would
        // block or add a click. The pointer then rests there, hence Hovered.
        screen.Click(right);
        Assert.Equal(["right"], clicks);
        Assert.Equal(ControlState.Hovered, right.State);
    }

    /// <summary>
    /// The button is 200 wide and shrinks to half while pressed, so its edges move from 100 to 50
    /// off its centre. A pointer 95 off the centre is then outside the shrunken button and over the
    /// panel behind it, yet the press has to hold, and lifting has to click.
    /// </summary>
    [Fact]
    public void WhatBecomesSmallerUnderThePressIsClickedAtItsEdgeToo()
    {
        using var screen = new Screen();
        var panel = screen.Place<Group>("panel", new Area(-300, -300, 600, 600));
        var button = screen.Place<Button>("button", new Area(0, 0, 200, 200), panel.Transform);
        button.Object.Add<StatePose>(pose => pose.Pressed = new Vector3(0, 0, 0.5f));
        var clicks = 0;
        button.Clicked.Add(_ => clicks++);
        screen.Step();
        var edge = new Vector2(95, 0);
        screen.MoveTo(button, edge);
        // Presses where the pointer already is, since a press at the button's centre would miss
        // the case.
        screen.Input.PressAt(World.Input.Pointers[0].Position.X, World.Input.Pointers[0].Position.Y);
        screen.Step(30);
        Assert.Equal(ControlState.Pressed, button.State);
        screen.Lift();
        Assert.Equal(1, clicks);
    }

    /// <summary>The pressed scale is relative to the button's own scale, which can be small or mirrored.</summary>
    [Fact]
    public void APressChangesTheSizeThatAPictureHas()
    {
        using var screen = new Screen();
        var button = screen.Place<Button>("button", new Area(0, 0, 200, 200));
        // Half size and mirrored in x. The pose multiplies this scale: x goes from -0.5 to -0.25
        // and y from 0.5 to 0.25. An absolute 0.5 would leave the size as it is and undo the
        // mirroring.
        button.Transform.LocalScale = new Vector3(-0.5f, 0.5f, 1);
        button.Object.Add<StatePose>(pose => pose.Pressed = new Vector3(0, 0, 0.5f));
        screen.Step();
        var before = button.Transform.WorldScale;
        screen.PressAt(button);
        screen.Step(30);
        Assert.Equal((before.X / 2, before.Y / 2), (button.Transform.WorldScale.X, button.Transform.WorldScale.Y));
        screen.Lift();
        // Pixel (0, 0) is a corner of the screen, away from the button, so neither press nor hover
        // affects the scale, which has to come back exactly.
        screen.Input.MoveTo(0, 0);
        screen.Step(30);
        Assert.Equal(before, button.Transform.WorldScale);
    }

    [Fact]
    public void WhatBecomesAnotherButtonUnderThePointerLooksLikeIt()
    {
        using var screen = new Screen();
        var button = screen.Place<Button>("button", new Area(0, 0, 200, 200));
        var (gold, plain) = (new Sprite("gold", Vector2.One), new Sprite("plain", Vector2.One));
        var faces = button.Object.Add<StateSprites>(faces => faces.Hovered = gold);
        screen.Step();
        screen.MoveTo(button);
        Assert.Equal(gold, button.Object.Get<Image>()!.StateSprite);
        // No frame runs between this assignment and the check: a hovered button has to take on the
        // new sprite at once, not at its next change of state.
        faces.Hovered = plain;
        Assert.Equal(plain, button.Object.Get<Image>()!.StateSprite);
    }

    /// <summary>
    /// The focused button shows as Hovered, so the mouse's button has to give up that look while
    /// keys are in use. Up finds nothing above right and leaves the focus there. Moving the mouse
    /// by a single unit is enough to give the hover back to left.
    /// </summary>
    [Fact]
    public void AMouseThatLiesStillWhileKeysAreUsedPointsAtNothing()
    {
        using var screen = new Screen();
        var left = screen.Place<Button>("left", new Area(-300, 0, 100, 100));
        var right = screen.Place<Button>("right", new Area(200, 0, 100, 100));
        screen.MoveTo(left);
        right.Focus();
        screen.Tap(Key.Up);
        Assert.Equal((ControlState.Normal, ControlState.Hovered), (left.State, right.State));
        screen.MoveTo(left, Vector2.One);
        Assert.Equal(ControlState.Hovered, left.State);
    }

    /// <summary>
    /// Both cases share one assertion: its second item tells whether the second button is pressed,
    /// which has to equal isMultiTouch. The first finger's button stays pressed either way.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ASecondFingerPressesOnlyWhereSeveralMay(bool isMultiTouch)
    {
        using var screen = new Screen();
        var buttons = new[] { -300, 300 }.Select(x => screen.Place<Button>($"at {x}", new Area(x, 0, 100, 100))).ToList();
        World.Pointers.IsMultiTouch = isMultiTouch;
        screen.Step();
        screen.PressAt(buttons[0], pointer: 1);
        screen.PressAt(buttons[1], pointer: 2);
        Assert.Equal((ControlState.Pressed, isMultiTouch), (buttons[0].State, buttons[1].State == ControlState.Pressed));
    }

    /// <summary>
    /// Whoever gets the start of a press owns it until it is lifted. The panel reaches 100 from its
    /// centre, so an offset of 600 lies outside it, yet a press that began on the panel doesn't
    /// count as "shoot" there either.
    /// </summary>
    [Fact]
    public void WhatTheInterfaceTookNeverReachesTheGame()
    {
        using var screen = new Screen();
        var panel = screen.Place<Group>("panel", new Area(-100, -100, 200, 200));
        World.Input.Bind("shoot", Key.MouseLeft);
        screen.Step();

        screen.PressAt(panel);
        Assert.True(World.Input.Pointers[0].IsHandled);
        Assert.False(World.Input["shoot"].IsHeld);
        screen.MoveTo(panel, new Vector2(600, 0));
        Assert.False(World.Input["shoot"].IsHeld);
        screen.Lift();

        screen.MoveTo(panel, new Vector2(600, 0));
        // Pixel 1800 is 840 to the right of the centre, outside the panel, so this press belongs
        // to the game.
        screen.Input.PressAt(1800, 540);
        screen.Step();
        Assert.True(World.Input["shoot"].IsHeld);

        // A press that started in the game stays with the game, even when the pointer moves over the UI.
        screen.MoveTo(panel);
        Assert.True(World.Input["shoot"].IsHeld);
        screen.Lift();
        // A group that doesn't take the pointer lets the press through to the game, although the
        // pointer is over it.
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
    public void ADoubleClickDoesNotAnswerWhatItOpens(bool isByButton)
    {
        using var screen = new Screen();
        var answers = new List<string>();
        // Lies exactly where "yes" will appear, so the second click of a double click would hit
        // "yes".
        var button = screen.Place<Button>("delete", new Area(300, 0, 200, 60));
        var question = screen.Place<Group>("question", new Area(-960, -540, 1920, 1080));
        question.Object.ActiveSelf = false;
        Add("yes", x: 300);
        var no = Add("no", x: -300);
        button.Clicked.Add(_ => Ask());
        screen.Step();
        // In the second case the button is off. The click then lands on the bare screen, like an
        // attack, and the dialog is opened by the direct call of Ask instead of by the listener.
        button.Object.ActiveSelf = isByButton;
        screen.Click(button);
        if (!isByButton) Ask();
        // On a slow machine, the dialog can take longer to open than a double click lasts.
        World.Frame(hitchSeconds: 2);
        // The hitch of 2 s is longer than the 0.5 s given to OnWindowShown, so elapsed time alone
        // must not end the protection.
        screen.Click(button);
        Assert.Empty(answers);
        screen.Click(no);
        screen.Click(no);
        // Here button just marks the place: "yes" lies above it, and after the clicks on "no" this
        // one answers without a wait.
        screen.Click(button);
        Assert.Equal(["no", "no", "yes"], answers);

        void Ask()
        {
            question.Object.ActiveSelf = true;
            World.Pointers.Focus.OnWindowShown(question.Object, seconds: 0.5);
        }
        Button Add(string answer, float x) =>
            screen.Place<Button>(answer, new Area(x, 0, 200, 60), question.Transform, made => made.Clicked.Add(_ => answers.Add(answer)));
    }

    /// <summary>A click on the screen below must not close a window that opens by itself, before the player has read it.</summary>
    [Fact]
    public void WhoPressesBesideAWindowThatComesInDoesNotCloseIt()
    {
        using var screen = new Screen();
        var presses = new List<string>();
        var window = screen.Element("window", new Area(-960, -540, 1920, 1080));
        Add("shade", new Area(-960, -540, 1920, 1080));
        // The spot called beside starts at x 600, well outside "yes", which ends at 300. A click
        // there reaches the shade, as the last check shows. "yes" is added after the shade, so it
        // lies on top of it.
        var (yes, beside) = (Add("yes", new Area(-100, -200, 400, 400)), screen.Element("beside", new Area(600, 0, 10, 10), window).Object.Add<Group>());
        World.Pointers.Focus.OnWindowShown(window.Object, seconds: 0.5);
        screen.Step();
        screen.Click(beside);
        Assert.Empty(presses);
        // "yes" counts right away, although the click before it was ignored. Beside it, a click
        // counts once 30 more frames have passed.
        screen.Click(yes);
        screen.Step(30);
        screen.Click(beside);
        Assert.Equal(["yes", "shade"], presses);

        Button Add(string name, Area area) => screen.Place<Button>(name, area, window, made => made.Clicked.Add(_ => presses.Add(name)));
    }

    /// <summary>Where one screen has its back button, the next one may have another button. Buttons that both screens share may move.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADoubleClickPressesNothingOfTheScreenItLeadsTo(bool isInBoth)
    {
        using var screen = new Screen();
        var clicks = new List<string>();
        var back = Add("back");
        var player = Add("player");
        player.Object.ActiveSelf = false;
        // Leads to the next screen within the click itself: back disappears or moves 500 aside,
        // and player appears where back was clicked.
        back.Clicked.Add(_ => (back.Object.ActiveSelf, player.Object.ActiveSelf, back.Rect.AnchoredPosition) = (isInBoth, true, new Vector2(500, 0)));
        screen.Step();
        screen.Click(back);
        // Hits player as the second half of the double click and must be lost. After 30 frames,
        // two quick clicks on player both count, so the rule concerns what has just appeared, not
        // double clicks as such.
        screen.Click(player);
        Assert.Equal(["back"], clicks);
        screen.Step(30);
        screen.Click(player);
        screen.Click(player);
        Assert.Equal(["back", "player", "player"], clicks);

        Button Add(string name) => screen.Place<Button>(name, new Area(0, 0, 200, 60), null, made => made.Clicked.Add(_ => clicks.Add(name)));
    }

    /// <summary>
    /// The second press of Enter must not reach the next page, whether or not the first button stays visible there.
    /// After 0.3 s, Enter works on the new page.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EnterTwiceAtOncePressesWhatWasThereFirst(bool stays)
    {
        using var screen = new Screen();
        var presses = new List<string>();
        var (war, fight) = (Add("war", x: 0), Add("fight", x: 300));
        fight.Object.ActiveSelf = false;
        // If war stays, it keeps Enter among its keys but is no longer the default button, and
        // Enter has to go to fight.
        war.Clicked.Add(_ => (war.Object.ActiveSelf, war.IsDefault, fight.Object.ActiveSelf) = (stays, false, true));
        screen.Step();
        screen.Tap(Key.Enter);
        screen.Tap(Key.Enter);
        Assert.Equal(["war"], presses);
        // 18 frames at 60 a second make up the 0.3 s. From then on a quick double Enter counts
        // twice, as nothing new appears between the two presses.
        screen.Step(18);
        screen.Tap(Key.Enter);
        screen.Tap(Key.Enter);
        Assert.Equal(["war", "fight", "fight"], presses);

        Button Add(string name, float x) => screen.Place<Button>(name, new Area(x, 0, 200, 60), null, made =>
        {
            (made.IsDefault, made.Keys) = (true, [Key.Enter]);
            made.Clicked.Add(_ => presses.Add(name));
        });
    }

    /// <summary>
    /// A "+" button has to count every click. A button that opens and closes a card ignores the second one, which would
    /// close the card immediately.
    /// </summary>
    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void ADoubleClickIsOnePressWhereASecondWouldBeTooMuch(bool isOnce, int expected)
    {
        using var screen = new Screen();
        var clicks = 0;
        var button = screen.Place<Button>("button", new Area(0, 0, 200, 60), null, made => made.Clicked.Add(_ => clicks++));
        button.IgnoresDoubleClicks = isOnce;
        screen.Step();
        screen.Click(button);
        screen.Click(button);
        Assert.Equal(expected, clicks);
        screen.Step(30);
        // The same rule has to hold for keys. Right finds no neighbour and leaves the focus on the
        // button, so both Enters reach it. The total is 2 + 2 clicks without the rule and 1 + 1
        // with it.
        button.Focus();
        screen.Tap(Key.Right);
        screen.Tap(Key.Enter);
        screen.Tap(Key.Enter);
        Assert.Equal(2 * expected, clicks);

        var toggle = screen.Place<Toggle>("toggle", new Area(0, 200, 200, 60));
        screen.Step();
        screen.Click(toggle);
        screen.Click(toggle);
        // A toggle ignores the second click without being told to. If both counted, it would be
        // back in its starting state.
        Assert.True(toggle.On);
    }

    /// <summary>
    /// Both buttons fill the same square. Without a canvas of its own, the earlier one lies below,
    /// so a click aimed at first goes to second. A canvas with order 5 lifts raised and its child
    /// to the top, and the same click reaches first.
    /// </summary>
    [Fact]
    public void TheUppermostTakesThePress()
    {
        using var screen = new Screen();
        var clicks = new List<string>();
        Button Add(string name, Transform? parent = null)
        {
            var button = screen.Place<Button>(name, new Area(-50, -50, 100, 100), parent);
            button.Clicked.Add(_ => clicks.Add(name));
            return button;
        }
        var raised = screen.Element("raised", new Area(0, 0, 0, 0));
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
    public void HoldingRepeatsAndDisabledDoesNothing()
    {
        using var screen = new Screen();
        var clicks = 0;
        // Once held for 0.5 s, or 30 frames, the button clicks by itself. A short click counts
        // once, and 29 frames of holding add nothing yet.
        var plus = screen.Place<Button>("plus", new Area(0, 0, 100, 100), fill: button => button.RepeatAfter = 0.5f);
        plus.Clicked.Add(_ => clicks++);
        screen.Step();
        screen.Click(plus);
        Assert.Equal(1, clicks);

        screen.PressAt(plus);
        screen.Step(29);
        Assert.Equal(1, clicks);
        screen.Step(15);
        // Repeats that would have been due during a hitch are skipped.
        World.Frame(hitchSeconds: 5);
        screen.Step(17);
        screen.Lift();
        // 61 frames are stepped during the press, about 31 of them after the first repeat is due.
        // They bring 5 or 6 clicks on top of the earlier one. At that rate, the hitch of 5 s would
        // have added dozens.
        Assert.InRange(clicks, 6, 7);

        clicks = 0;
        var group = screen.Root.Object.Add<Group>();
        group.Interactable = false;
        // The button is disabled by a group on the root rather than by its own flag, and State
        // shows it without another frame.
        Assert.Equal(ControlState.Disabled, plus.State);
        screen.Click(plus);
        Assert.Equal(0, clicks);
    }

    /// <summary>Otherwise the button would stay pressed, and repeat its click once it has the focus again.</summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void AKeyLetsGoOfWhatItHasPressed(bool goesOn, int expected)
    {
        using var screen = new Screen();
        var clicks = 0;
        var plus = screen.Place<Button>("plus", new Area(0, 0, 100, 100), fill: button => button.RepeatAfter = 0.5f);
        screen.Place<Button>("beside", new Area(300, 0, 100, 100));
        plus.Clicked.Add(_ => clicks++);
        plus.Focus();
        screen.Step();
        // Doesn't lead to "beside" yet: after Focus, the first arrow key just shows the focus
        // where it is, so Enter goes to plus.
        screen.Tap(Key.Right);
        screen.Input.Hold(Key.Enter);
        screen.Step();
        // Holding Enter hasn't clicked yet, as the disabled case ends with no click. If the focus
        // moves on, the press still counts once. If the button is disabled, the press is dropped.
        if (goesOn) screen.Tap(Key.Right);
        else plus.Interactable = false;
        screen.Step();
        screen.Input.Release(Key.Enter);
        screen.Step();
        plus.Interactable = true;
        plus.Focus();
        // 60 frames are twice the 0.5 s after which a held button repeats. A press that was kept
        // would add clicks here, and the state would be Pressed instead of Hovered.
        screen.Step(60);
        Assert.Equal((ControlState.Hovered, expected), (plus.State, clicks));
    }

    [Fact]
    public void ListenersStepAsideAndComeBack()
    {
        using var screen = new Screen();
        var heard = new List<string>();
        var button = screen.Place<Button>("button", new Area(0, 0, 100, 100));
        button.Clicked.Add(_ => heard.Add("own"));
        // Replace silences the listeners that are there and puts this one in their place until the
        // returned object is disposed. After that, the second click is heard by "own" alone.
        var lesson = button.Clicked.Replace(_ => heard.Add("lesson"));
        button.Click();
        lesson.Dispose();
        button.Click();
        Assert.Equal(["lesson", "own"], heard);
    }

    [Fact]
    public void ADragInAScrolledListIsNoClick()
    {
        using var screen = new Screen();
        var clicks = 0;
        var view = ScrollTests.Make(screen, contentHeight: 2000);
        var row = screen.Place<Button>("row", new Area(-200, 900, 400, 80), view.Content);
        row.Clicked.Add(_ => clicks++);
        screen.Step();
        screen.PressAt(row);
        screen.Input.MoveTo(960, 400);
        screen.Step();
        screen.Input.MoveTo(960, 300);
        screen.Step();
        // The last move goes 100 up, but the view scrolls by 88, so 12 pass before the content
        // follows. The pointer is then 12 off the centre of a row 80 high, still inside it. So the
        // drag itself has to cancel the click, not the leaving of the row.
        Assert.Equal(88, view.Position.Y);
        screen.Lift();
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void KeysLeadThroughAMenuButNotBelowADialog()
    {
        using var screen = new Screen();
        var clicks = new List<string>();
        Button Add(string name, float x, float y, Transform? parent = null)
        {
            var button = screen.Place<Button>(name, new Area(x, y, 100, 60), parent);
            button.Clicked.Add(_ => clicks.Add(name));
            return button;
        }
        Add("a", -400, 100);
        Add("b", -200, 100);
        Add("c", -380, -100);
        screen.Step();
        // Nothing has the focus yet, so this key gives it to "a". Enter together with Alt must not
        // press it, while plain Enter does.
        screen.Tap(Key.Down);
        screen.Input.Hold(Key.Alt);
        screen.Tap(Key.Enter);
        screen.Input.Release(Key.Alt);
        Assert.Empty(clicks);
        screen.Tap(Key.Enter);
        screen.Tap(Key.Right);
        screen.Tap(Key.Enter);
        // "c" is the one button below the row, so Down leads there from "b", although "c" stands
        // almost under "a".
        screen.Tap(Key.Down);
        screen.Tap(Key.Enter);
        Assert.Equal(["a", "b", "c"], clicks);

        clicks.Clear();
        // Covers the screen while "c" still has the focus. Enter must not press through the cover,
        // and the next arrow key has to start inside it.
        var cover = screen.Place<Group>("cover", new Area(-960, -540, 1920, 1080));
        Add("yes", 800, 400, cover.Transform);
        screen.Step();
        screen.Tap(Key.Enter);
        Assert.Empty(clicks);
        screen.Tap(Key.Right);
        // The buttons "a", "b" and "c" lie to the left of "yes", so this key would reach them if
        // the cover didn't shut them off.
        screen.Tap(Key.Left);
        screen.Tap(Key.Enter);
        Assert.Equal(["yes"], clicks);
    }

    /// <summary>
    /// Inside a list, the arrow keys continue to its end. From outside, they only reach its visible rows, and never
    /// controls beyond the screen.
    /// </summary>
    [Fact]
    public void KeysScrollOnlyTheListThatOneIsIn()
    {
        using var screen = new Screen();
        var view = ScrollTests.Make(screen, contentHeight: 800);
        // Rows are 100 apart and the view is 400 high, so row0 to row3 are visible at first.
        for (var row = 0; row < 8; row++) screen.Place<Button>($"row{row}", new Area(-200, 300 - row * 100, 400, 90), view.Content);
        screen.Place<Button>("away", new Area(1000, 0, 100, 60));
        screen.Place<Button>("lower", new Area(-100, -400, 200, 60));
        screen.Place<Button>("below", new Area(-100, -280, 200, 60)).Focus();
        screen.Step();
        // The first Down shows the focus on "below". Up enters the list at row3, its last visible
        // row, and from there Down goes on to the hidden row4 rather than back to "below". Right
        // stays on row5, because "away" starts at x 1000, beyond the screen's edge at 960.
        Assert.Equal("below lower below row3 row4 row5 row5", Follow(screen, Key.Down, Key.Down, Key.Up, Key.Up, Key.Down, Key.Down, Key.Right));
        // Six rows of 100 end 600 below the content's top, so a view 400 high has to scroll by
        // about 200 to show row5.
        Assert.Equal(200, view.Position.Y, 20f);
    }

    /// <summary>The card extends further to the left, or is nearer, but is below the row.</summary>
    [Theory]
    [InlineData(-800, 0, 1600, 300)]
    [InlineData(320, 200, 70, 72)]
    public void KeysLeadAlongARowAboveACard(float x, float y, float width, float height)
    {
        using var screen = new Screen();
        screen.Place<Button>("card", new Area(x, y, width, height));
        screen.Place<Button>("gold", new Area(100, 320, 40, 40));
        screen.Place<Button>("gems", new Area(400, 320, 40, 40)).Focus();
        screen.Step();
        // The row spans y 320 to 360, and the card ends at 300 or 272, so it isn't level with the
        // row. In the second case it stands between gold and gems and would win by distance alone.
        Assert.Equal("gems gold card", Follow(screen, Key.Left, Key.Left, Key.Down));
    }

    /// <summary>A tall panel beside a column often has a control slightly above the column's first button. The up key must not lead there.</summary>
    [Fact]
    public void NothingOnABoardBesideLiesAbove()
    {
        using var screen = new Screen();
        var board = screen.Place<Group>("board", new Area(100, -400, 600, 800)).Transform;
        screen.Place<Button>("higher", new Area(400, 60, 100, 40), board);
        screen.Place<Button>("level", new Area(400, 0, 100, 40), board);
        screen.Place<Button>("below", new Area(-700, -100, 300, 50));
        screen.Place<Button>("first", new Area(-700, 0, 300, 50)).Focus();
        screen.Step();
        // The second Up stays on "first", although "higher" begins 10 above its top edge. Right
        // may cross to the board at the same height, and Down may leave it again, as nothing on
        // the board is lower than "level".
        Assert.Equal("first first level below first", Follow(screen, Key.Up, Key.Up, Key.Right, Key.Down, Key.Up));
    }

    /// <summary>
    /// Enter presses the default button while no control has the focus. So the first arrow key has to start there:
    /// players who turned to "no" and pressed Enter bought the item.
    /// </summary>
    [Theory]
    [InlineData(Key.Left, "no")]
    [InlineData(Key.Right, "yes")]
    [InlineData(Key.Up, "yes")]
    public void TheFirstKeyLeadsFromTheGoldenButtonToItsNeighbour(Key key, string expected)
    {
        using var screen = new Screen();
        screen.Place<Button>("above", new Area(-400, 200, 100, 60));
        screen.Place<Button>("no", new Area(-312, 0, 300, 88));
        // This button is the default but has no focus. So, unlike after Focus, the first key
        // already moves: Left goes to "no". Right finds nothing, and Up doesn't jump to "above",
        // which is far off to the left, so both end on "yes".
        screen.Place<Button>("yes", new Area(12, 0, 300, 88)).IsDefault = true;
        screen.Step();
        Assert.Equal(expected, Follow(screen, key));
    }

    /// <summary>
    /// The focused button can be disabled, deactivated or covered. Navigation must not restart at the back button then,
    /// where Enter would leave the screen.
    /// </summary>
    [Theory]
    [InlineData("off")]
    [InlineData("gone")]
    [InlineData("covered")]
    public void KeysGoOnFromWhatCannotBePressedAnyMore(string how)
    {
        using var screen = new Screen();
        var pressed = 0;
        var window = screen.Place<Group>("window", new Area(-960, -540, 1920, 1080)).Transform;
        screen.Place<Button>("back", new Area(-900, 400, 80, 80), window).Clicked.Add(_ => pressed++);
        screen.Place<Button>("next", new Area(300, 0, 200, 60), window);
        var gift = screen.Place<Button>("gift", new Area(0, 0, 200, 60), window, made => made.Clicked.Add(_ => pressed++));
        // Has the same area as gift and is placed later, so it covers gift once it is active.
        var thanks = screen.Place<Group>("thanks", new Area(0, 0, 200, 60)).Object;
        thanks.ActiveSelf = false;
        gift.Focus();
        screen.Step();
        Assert.Equal("gift", Follow(screen, Key.Up));
        // The one press that may count. The back button adds to the same counter, so an Enter that
        // went there would show up in the check after the loop.
        screen.Tap(Key.Enter);
        foreach (var key in (Key[])[Key.Right, Key.Left, Key.Down])
        {
            gift.Focus();
            SetAvailable(isAvailable: false);
            screen.Step(30);
            screen.Tap(Key.Enter);
            // Each key, even Left, leads to "next", the button closest to gift, and not to "back".
            // The Enter before it has to press nothing.
            Assert.Equal("next", Follow(screen, key));
            SetAvailable(isAvailable: true);
        }
        Assert.Equal(1, pressed);

        // A button that becomes available again keeps the focus.
        gift.Focus();
        SetAvailable(isAvailable: false);
        screen.Step();
        SetAvailable(isAvailable: true);
        screen.Step();
        Assert.Equal("gift", Follow(screen, Key.Down));

        // Navigation doesn't continue below a window that has opened since, and starts over when that window closes.
        gift.Focus();
        SetAvailable(isAvailable: false);
        var cover = screen.Place<Group>("cover", new Area(-960, -540, 1920, 1080));
        screen.Place<Button>("yes", new Area(300, 0, 200, 60), cover.Transform);
        screen.Place<Button>("no", new Area(-600, 0, 200, 60), cover.Transform).IsDefault = true;
        screen.Step();
        // "no" is the default button of the cover, so keys start there, although "yes" is nearer
        // to the place of gift.
        Assert.Equal("no", Follow(screen, Key.Up));
        cover.Object.ActiveSelf = false;
        screen.Step();
        Assert.Equal("back", Follow(screen, Key.Up));

        // Takes gift out of reach in the way the case names, or brings it back: by its own flag,
        // by its object's activity, or by laying thanks over it.
        void SetAvailable(bool isAvailable)
        {
            if (how == "off") gift.Interactable = isAvailable;
            else if (how == "gone") gift.Object.ActiveSelf = isAvailable;
            else thanks.ActiveSelf = !isAvailable;
        }
    }

    /// <summary>
    /// Presses the keys one by one, and returns the focused control after each. The first key usually only shows the
    /// current focus.
    /// </summary>
    private static string Follow(Screen screen, params Key[] keys) => string.Join(' ', keys.Select(key =>
    {
        // Join reads the names one at a time, so each key is tapped and given 12 frames before the
        // next. Some control must have the focus after each key, or reading its name fails.
        screen.Tap(key);
        screen.Step(12);
        return World.Pointers.Focus.Control!.Name;
    }));
}
