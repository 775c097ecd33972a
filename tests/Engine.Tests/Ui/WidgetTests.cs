/*
 * Creates widgets from their templates, drives them with simulated keys, text and pointer presses,
 * and checks the values, focus and callbacks that result. Each test owns a UiTestWorld, whose
 * input takes effect when frames are stepped; the static World gives access to the same input,
 * pointers and assets. Longer steps of 30 frames let animations finish before the state is
 * checked. Handlers collect their calls in lists, so a missing, repeated or misordered call fails
 * the comparison.
 */
namespace Eightfold.Engine.Tests;

/// <summary>Tests the common widgets in content/ui/common.</summary>
public class WidgetTests
{
    /// <summary>
    /// Puts the widget under the root of the given screen, so that it takes part in that screen's
    /// frames and input.
    /// </summary>
    private static SceneObject CreateWidget(UiTestWorld screen, string name) => World.Assets.Template($"ui/common/{name}")!.Create(screen.Root);

    [Fact]
    public void IdleWidgetsDoNotAllocate()
    {
        using var screen = new UiTestWorld();
        foreach (var file in World.Assets.FindFiles("ui/common", ".xml")) CreateWidget(screen, Path.GetFileNameWithoutExtension(file));
        // Some widgets need components of the game project. These are missing here, which is logged.
        screen.LoggedProblems.Clear();
        screen.Input.MoveTo(960, 540);
        // Loading that is still under way would allocate during the measurement, so it has to end
        // first.
        World.Assets.Atlas.WaitForAll();
        // Long enough to load all assets and to compile the code.
        screen.Step(300);
        var allocated = Garbage.Measure(() => screen.Step(60));
        Assert.Empty(screen.LoggedProblems);
        Assert.Equal(0, allocated);
    }

    /// <summary>
    /// The largest button that isn't covered gets the key. The same press must not reach a button that it uncovers, nor
    /// type a letter into a field that it focuses.
    /// </summary>
    [Fact]
    public void KeyPressOnlyReachesOneControl()
    {
        using var screen = new UiTestWorld();
        var field = CreateWidget(screen, "input_field").Get<InputField>()!;
        var clickedButtons = new List<string>();
        // The areas decide who gets the key. "below" is the largest with 400 x 200, but "large"
        // with 300 x 200 is added later and lies over its middle. "small" is uncovered but has
        // only 100 x 60.
        foreach (var (name, area) in (ReadOnlySpan<(string, Area)>)[("below", new Area(-900, 200, 400, 200)), ("small", new Area(300, 200, 100, 60)),
            ("large", new Area(-900, 200, 300, 200))])
        {
            var button = screen.AddElement<Button>(name, area);
            button.ShortcutKeys = [Key.E];
            button.Clicked.Add(_ =>
            {
                // The handler provokes both mistakes at once: it uncovers "below", which has the
                // same shortcut, and moves the focus to the field while the key press is still
                // being handled.
                clickedButtons.Add(name);
                button.Object.ActiveSelf = false;
                field.Focus();
            });
        }
        screen.Step();
        screen.Input.Type("e");
        screen.Tap(Key.E);
        // The field stays empty although the letter arrived in the same frame as the key that
        // focused it.
        Assert.Equal(("large", ""), (string.Join(' ', clickedButtons), field.Value));
        screen.Input.Type("e");
        screen.Tap(Key.E);
        // Now the field has the focus, so the letter is typed and the shortcut of "below" stays
        // silent.
        Assert.Equal(("large", "e"), (string.Join(' ', clickedButtons), field.Value));
    }

    [Fact]
    public void ArrowKeysLeaveAnInputField()
    {
        using var screen = new UiTestWorld();
        var field = CreateWidget(screen, "input_field").Get<InputField>()!;
        var below = screen.AddElement<Button>("below", new Area(-50, -200, 100, 60));
        screen.AddElement<Button>("lowest", new Area(-50, -300, 100, 60));
        screen.Step();
        screen.Tap(Key.Up);
        Assert.True(field.IsTyping);
        // The key is held for three frames but must move the focus by one control only. If it
        // repeated in each frame, the focus would reach "lowest".
        screen.Input.Hold(Key.Down);
        screen.Step(3);
        Assert.Equal((false, below), (World.Input.IsTyping, World.Pointers.Focus.Control));
    }

    /// <summary>While the player is typing, keys have no other function. So typing has to end when the field becomes unavailable.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TypingEndsWhenItsFieldIsDisabledOrDeactivated(bool deactivates)
    {
        using var screen = new UiTestWorld();
        var field = CreateWidget(screen, "input_field").Get<InputField>()!;
        // The second round shows that the field can be focused again after it was unavailable.
        for (var i = 0; i < 2; i++)
        {
            field.Focus();
            Assert.True(World.Input.IsTyping);
            SetAvailable(isAvailable: false);
            // Typing may go on until the next frame, so the check comes after a step.
            screen.Step();
            Assert.False(World.Input.IsTyping);
            SetAvailable(isAvailable: true);
        }

        // Takes the field away in one of two ways: by deactivating its object or by only making
        // the control not interactable.
        void SetAvailable(bool isAvailable)
        {
            if (deactivates) field.Object.ActiveSelf = isAvailable;
            else field.Interactable = isAvailable;
        }
    }

    [Fact]
    public void InputFieldEditsSelectsAndLimitsText()
    {
        using var screen = new UiTestWorld();
        var field = CreateWidget(screen, "input_field").Get<InputField>()!;
        var changes = new List<string>();
        var submitted = new List<string>();
        field.MaxLength = 8;
        field.Changed.Add(changes.Add);
        field.Submitted.Add(submitted.Add);
        screen.Step();

        screen.Click(field);
        Assert.True(World.Input.IsTyping);
        Type("Vi\nệt");
        screen.Tap(Key.Backspace);
        // The typed line break is dropped, neither kept in the text nor taken as a submit. That
        // leaves "Việt", from which backspace takes the last letter.
        Assert.Equal("Việ", field.Value);
        // Simulates a French keyboard layout.
        (screen.Input.PrintedCharacters[Key.Q], screen.Input.PrintedCharacters[Key.A]) = ('A', 'Q');
        screen.Input.Hold(Key.Alt);
        Press(Key.Q);
        // Control and Alt together are no shortcut, as some keyboard layouts type characters with
        // them. The caret stays behind the third character.
        Assert.Equal((3, 3), field.Selection);
        screen.Input.Release(Key.Alt);
        // Shortcuts go by the printed character: the key Q prints A here, so this selects
        // everything. The next press copies "Việ", and the right arrow drops the selection with
        // the caret at the end.
        Press(Key.Q);
        Press(Key.C);
        screen.Tap(Key.Right);
        Press(Key.V);
        Press(Key.V);
        // The two pastes would make nine characters. The limit is eight, so the second one is cut
        // to "Vi" instead of being refused.
        Assert.Equal("ViệViệVi", field.Value);
        screen.Input.Hold(Key.Shift);
        screen.Tap(Key.Home);
        screen.Input.Release(Key.Shift);
        // The selection is given as start and end in text order, although it was made backwards
        // from 8 to 0.
        Assert.Equal((0, 8), field.Selection);
        Type("x");
        Assert.Equal("x", field.Value);

        // A handler that corrects the text is called once more, with its own correction.
        changes.Clear();
        field.Changed.Add(text => field.Value = text.ToUpperInvariant());
        Type("y");
        // The correction "XY" sets off another call, in which the text is already upper case.
        // Setting it again changes nothing, which ends the chain.
        Assert.Equal(["xy", "XY"], changes);
        screen.Tap(Key.Enter);
        Assert.Equal(["XY"], submitted);
        Assert.False(World.Input.IsTyping);

        // Some input methods send a letter and its diacritic separately.
        field.SetSilently("");
        screen.Click(field);
        // These are nine UTF-16 units for a limit of eight. The accent has to be merged with its E
        // before the length is checked, or the M would be lost.
        Type("SƯƠNGĐE\u0302M");
        Assert.Equal("SƯƠNGĐÊM", field.Value);

        // Others send backspaces together with the replacement.
        Type("\b\bEN");
        // Both backspaces act before the new letters are inserted, so the full field has room for
        // them.
        Assert.Equal("SƯƠNGĐEN", field.Value);
        Type("\b\bÊM");

        // A character of two UTF-16 code units is only accepted if both fit.
        screen.Tap(Key.Backspace);
        Type("🐉");
        // Seven units are in use and the emoji needs two, so it is refused whole. Half of it would
        // be an invalid character. After another backspace, six plus two fit exactly.
        Assert.Equal("SƯƠNGĐÊ", field.Value);
        screen.Tap(Key.Backspace);
        Type("🐉");
        Assert.Equal("SƯƠNGĐ🐉", field.Value);

        // Line breaks in pasted text become spaces.
        field.SetSilently("");
        World.Input.Clipboard = "A B\r\nC\n";
        Press(Key.V);
        // The pair \r\n counts as one line break and gives one space, and the break at the end
        // leaves nothing behind.
        Assert.Equal("A B C", field.Value);

        field.CharacterFilter = static (text, index, character) =>
            char.IsAsciiDigit(character) || character == '-' && index == 0 || character == '.' && !text.Contains('.');
        field.SetSilently("");
        screen.Click(field);
        // The filter sees each character with its position and the text so far. The second minus
        // is not at index 0, the second point finds one already there, and x is never allowed.
        Type("-1.5-2.x7");
        Assert.Equal("-1.527", field.Value);
        Assert.Empty(screen.LoggedProblems);

        void Type(string text)
        {
            screen.Input.Type(text);
            screen.Step();
        }

        void Press(Key key)
        {
            screen.Input.Hold(Key.Control);
            screen.Tap(key);
            screen.Input.Release(Key.Control);
            screen.Step();
        }
    }

    [Fact]
    public void DropDownOpensSelectsAndCloses()
    {
        using var screen = new UiTestWorld();
        var dropDown = CreateWidget(screen, "drop_down").Get<DropDown>()!;
        var changes = new List<int>();
        dropDown.Changed.Add(changes.Add);
        dropDown.Options = ["By rarity", "By level", "Newest"];
        screen.Step();
        // The first option is selected from the start, without a call to Changed.
        Assert.Equal("By rarity", dropDown.Object.Child("caption")!.Get<Text>()!.Content);

        screen.Click(dropDown);
        screen.Step(30);
        Assert.True(dropDown.IsOpen);
        // Rows are in the order of the options, so child 2 is "Newest".
        screen.Click(dropDown.Object.Child("list/view/rows")!.Transform.Child(2).Object.Get<Toggle>()!);
        screen.Step(30);
        Assert.False(dropDown.IsOpen);
        Assert.Equal("Newest", dropDown.Object.Child("caption")!.Get<Text>()!.Content);

        screen.Click(dropDown);
        screen.Step(30);
        // A press outside the list closes it and keeps the selection.
        screen.Input.PressAt(100, 100);
        screen.Step();
        screen.Lift();
        screen.Step(30);
        Assert.False(dropDown.IsOpen);
        dropDown.SelectedIndex = 1;
        dropDown.SelectedIndex = 1;
        dropDown.SetSilently(0);
        // Only the click on a row and the first assignment of 1 are reported. Repeating the same
        // index and setting it silently are not.
        Assert.Equal([2, 1], changes);
        Assert.Empty(screen.LoggedProblems);
    }

    [Fact]
    public void HiddenPanelIsDeactivatedAndRunsAllCallbacksOnce()
    {
        using var screen = new UiTestWorld();
        var panel = CreateWidget(screen, "panel");
        var animation = panel.Get<ShowHideAnimation>()!;
        screen.Step(30);
        Assert.Equal(1, panel.Get<UiGroup>()!.Alpha);
        var callbacks = new List<string>();
        animation.Hide(() => callbacks.Add("first"));
        screen.Step(3);
        // The second call joins the hiding that is already running. It must neither restart it nor
        // replace the first callback.
        animation.Hide(() => callbacks.Add("second"));
        Assert.True(panel.IsActive);
        screen.Step(30);
        Assert.False(panel.IsActive);
        Assert.Equal(["first", "second"], callbacks);

        // Activating the panel is enough to show it again. The 30 frames let that finish, so that
        // the next hiding starts from a fully visible panel.
        panel.ActiveSelf = true;
        screen.Step(30);
        animation.Hide(() => callbacks.Add("called off"));
        screen.Step(3);
        // Showing the panel halfway through hiding drops the waiting callback, so the count stays
        // at two even after 30 more frames.
        animation.Show();
        screen.Step(30);
        Assert.True(panel.IsActive);
        Assert.Equal(2, callbacks.Count);
        Assert.Equal(1, panel.Get<UiGroup>()!.Alpha);
    }

    [Fact]
    public void ToastFitsItsTextImmediately()
    {
        using var screen = new UiTestWorld();
        var toast = CreateWidget(screen, "toast");
        var label = toast.Child("label")!.Get<Text>()!;
        label.Content = "Go";
        // No frame is stepped between setting the text and reading the size, so the layout has to
        // be current when it is read.
        var narrow = toast.Get<Image>()!.Rect.Size.X;
        label.Content = "A much longer message";
        var element = toast.Get<Image>()!.Rect;
        Assert.Equal(label.PreferredWidth, label.Rect.Size.X);
        // The toast is the label plus a fixed 105 units, whatever the text. The tolerance allows
        // for rounding in the sum.
        Assert.Equal(label.PreferredWidth + 11 + 46 + 14 + 34, element.Size.X, 0.01f);
        Assert.True(narrow < element.Size.X - 100);
    }
}
