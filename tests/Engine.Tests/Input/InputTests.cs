/*
 * Feeds simulated keys, pointers and sticks into a test world and checks what World.Input makes of
 * them, frame by frame. Most tests change the device state through world.Input, which takes effect
 * with the next world.Step, and then read actions through World.Input. The order matters, since
 * presses and releases are only reported for the frame in which they are noticed. The last test
 * works without a world and drives a PressBuffer and a KeySet directly, which lets it separate
 * polling from frames.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests;

public sealed class InputTests
{
    [Fact]
    public void ActionReportsDownAndUpForOneFrame()
    {
        using var world = new TestWorld();
        world.Input.Hold(Key.Space);
        // The action is fetched before it has a key. The binding must reach this same object, and
        // a key that is already held then counts as a new press.
        var jump = World.Input["jump"];
        World.Input.Bind("jump", Key.Space);

        Assert.Equal("down held", StepAndDescribe(world, jump));
        Assert.Equal("held", StepAndDescribe(world, jump));
        world.Input.Release(Key.Space);
        Assert.Equal("up", StepAndDescribe(world, jump));
        Assert.Equal("", StepAndDescribe(world, jump));
    }

    [Fact]
    public void ActionIgnoresKeysWhileItsOnScreenControlIsHidden()
    {
        using var world = new TestWorld();
        var jump = World.Input["jump"];
        World.Input.Bind("jump", Key.Space);
        // The first list of keys pulls the value towards -1, the second towards 1.
        World.Input.Bind("move", [Key.A], [Key.D]);
        var controls = SceneObject.CreateUi("controls");
        controls.Add<OnScreenButton>(button => button.Action = "jump");
        controls.Add<OnScreenStick>(stick => stick.HorizontalAction = "move");

        world.Input.Hold(Key.Space);
        world.Input.Hold(Key.D);
        Assert.Equal("down held", StepAndDescribe(world, jump));
        controls.ActiveSelf = false;
        // Both keys are still held. Hiding the controls ends the jump like a release and sets the
        // movement to 0.
        Assert.Equal("up", StepAndDescribe(world, jump));
        Assert.Equal(0, World.Input["move"].Value);

        controls.ActiveSelf = true;
        // The button has to be pressed anew before it triggers again, or showing the controls
        // would cause a jump. The axis has no such rule and follows the held key at once.
        Assert.Equal("", StepAndDescribe(world, jump));
        Assert.Equal(1, World.Input["move"].Value);
        world.Input.Release(Key.Space);
        world.Step();
        world.Input.Hold(Key.Space);
        Assert.Equal("down held", StepAndDescribe(world, jump));

        // Unlike a hidden control, a destroyed one no longer restricts its action, so the key
        // stays held without interruption.
        controls.DestroyNow();
        Assert.Equal("held", StepAndDescribe(world, jump));
    }

    [Fact]
    public void PressHandledByTheUiTriggersNoAction()
    {
        using var world = new TestWorld();
        World.Input.Bind("attack", Key.J, Key.MouseLeft);
        var attack = World.Input["attack"];
        world.Input.PressAt(5, 5);
        Assert.Equal("down held", StepAndDescribe(world, attack));

        world.Input.Lift();
        // Lets the first click end, so that the next press is a new one.
        world.Step(2);
        World.Input.Read();
        world.Input.PressAt(5, 5);
        World.Input.Read();
        // The mark has to be set after Read has registered the press and before UpdateActions
        // evaluates the bindings. The test therefore calls both itself instead of stepping the
        // world, which leaves no room in between.
        World.Input.Pointers[0].IsHandled = true;
        World.Input.UpdateActions();
        Assert.False(attack.IsHeld);
    }

    [Fact]
    public void LetterKeysTriggerNoActionsWhileTyping()
    {
        using var world = new TestWorld();
        World.Input.Bind("notify", Key.N);
        World.Input.IsTyping = true;
        // The character and the key are separate inputs. The character must arrive as text, while
        // the key that produced it must not trigger its action.
        world.Input.Type("n");
        world.Input.Hold(Key.N);
        world.Input.Hold(Key.Escape);
        world.Step();
        Assert.Equal("n", World.Input.TypedCharacters.ToString());
        Assert.False(World.Input["notify"].IsHeld);
        // Escape types no character, so its action still works during text input.
        Assert.True(World.Input["back"].WentDown);
    }

    /// <summary>A worn gamepad that lies on the table must not move the hero while the player uses the keyboard.</summary>
    [Fact]
    public void StickDriftIsIgnored()
    {
        using var world = new TestWorld();
        World.Input.Bind("move", [Key.A], [Key.D], Stick.LeftX);
        var move = World.Input["move"];
        // A deflection of 0.4 without a full push before it counts as drift. It must neither
        // weaken the key's value of 1 nor move anything on its own.
        world.Input.LeftStick = new Vector2(-0.4f, 0);
        world.Input.Hold(Key.D);
        world.Step();
        Assert.Equal(1, move.Value);
        world.Input.Release(Key.D);
        world.Step();
        Assert.Equal(0, move.Value);

        // Once the player has pushed the stick fully, smaller deflections count, too.
        foreach (var deflection in (float[])[-1, -0.4f])
        {
            world.Input.LeftStick = new Vector2(deflection, 0);
            world.Step();
            // The values pass through unscaled. -0.4 was ignored above and only counts here
            // because -1 came before it.
            Assert.Equal(deflection, move.Value);
        }
    }

    /// <summary>Players press the stick down by accident when they push it hard in a fight.</summary>
    [Fact]
    public void StickButtonOnlyWorksWhileTheStickIsCentred()
    {
        using var world = new TestWorld();
        var pressed = "";
        // Only the sixth entry is a press. In the third, the stick is centred, but the button went
        // down while it was deflected and needs a release first. In the last, the button is merely
        // still held.
        foreach (var (deflection, isDown) in (ReadOnlySpan<(float, bool)>)[(1, false), (1, true), (0, true), (-1, true), (0, false), (0, true), (1, true)])
        {
            world.Input.LeftStick = new Vector2(deflection, 0);
            if (isDown) world.Input.Hold(Key.PadLeftStick);
            else world.Input.Release(Key.PadLeftStick);
            world.Step();
            pressed += World.Input.WentDown(Key.PadLeftStick) ? '#' : '.';
        }
        Assert.Equal(".....#.", pressed);
    }

    [Fact]
    public void TouchesAddAndRemovePointers()
    {
        using var world = new TestWorld();
        world.Input.PressAt(10, 20, pointer: 3);
        world.Input.PressAt(30, 40, pointer: 7);
        world.Step();
        // Pointer 0 is there without any touch, and the touches follow in the order in which they
        // began.
        Assert.Equal([0, 3, 7], World.Input.Pointers.Select(pointer => pointer.Id));
        world.Input.Lift(3);
        world.Step();
        // A lifted touch stays for one more frame with its last position, so that its release can
        // be noticed. It is gone in the frame after.
        var lifted = World.Input.Pointers[1];
        Assert.True(lifted is { Id: 3, WentUp: true, IsDown: false, Position: { X: 10, Y: 20 } });
        world.Step();
        Assert.Equal([0, 7], World.Input.Pointers.Select(pointer => pointer.Id));
    }

    [Fact]
    public void HeldKeyRepeatsAfterADelay()
    {
        using var world = new TestWorld();
        world.Input.Hold(Key.Backspace);
        var pressCount = 0;
        for (var frame = 0; frame < 60; frame++)
        {
            world.Step();
            if (World.Input.WentDownOrRepeats(Key.Backspace)) pressCount++;
        }
        // Without repetition there would be 1 press, and without a delay between repeats 60. The
        // range leaves some room for tuning both times.
        Assert.InRange(pressCount, 15, 20);
    }

    /// <summary>
    /// At low frame rates, a key can be released and pressed again between two frames, and the pointer can have left
    /// the position of a click.
    /// </summary>
    [Fact]
    public void PressesBetweenTwoFramesAreNotLost()
    {
        // reportedStates gets one character per ReadFrame, # for down and . for up, and is
        // compared as a whole below.
        var (presses, keys, reportedStates) = (new PressBuffer(), new KeySet(), "");
        ReadFrame(pressed: 1, isDown: true);
        ReadFrame(pressed: 0, isDown: true);
        // Released and pressed again between two frames.
        ReadFrame(pressed: 1, isDown: true);
        // The frame before reported the key as up, although it was down when polled. This makes
        // the second press visible, which is reported now.
        ReadFrame(pressed: 0, isDown: true);
        ReadFrame(pressed: 0, isDown: false);
        // Nine presses during a hitch are reported as two.
        ReadFrame(pressed: 9, isDown: false);
        // The first press was reported at once. These five frames show a release, the second press
        // and then nothing: .#...
        for (var frame = 0; frame < 5; frame++) ReadFrame(pressed: 0, isDown: false);
        // A short press lasts for all frames that are run at once.
        ReadFrame(pressed: 1, isDown: false);
        // Without a new poll the reported state stays, even though ReadFrame sets the key to up.
        // The press thus lasts for 1 + 3 frames until the next poll ends it.
        for (var frame = 0; frame < 3; frame++) ReadFrame(pressed: 0, isDown: false, hasPolled: false);
        ReadFrame(pressed: 0, isDown: false);
        Assert.Equal("##.#.#.#...####.", reportedStates);

        // An attack right after a jump doesn't replace it, even if both are polled at once.
        foreach (var key in (Key[])[Key.Space, Key.J]) presses.Add(key);
        presses.AddClick(new(10, 10));
        keys.Clear();
        // Each entry holds the expected states of jump, attack and click. With keepsOrder, one
        // more press appears per frame, and earlier ones stay down because only the first round
        // polls.
        foreach (var expected in ((bool, bool, bool)[])[(true, false, false), (true, true, false), (true, true, true)])
        {
            presses.Read(keys, hasPolled: !expected.Item2, keepsOrder: true);
            Assert.Equal(expected, (keys[Key.Space], keys[Key.J], presses.Read(new(99, 99), isDown: false).IsDown));
        }
        // Reports the release of the click, so that the next one starts from a clean state.
        presses.Read(new(99, 99), isDown: false);

        presses.AddClick(new(10, 10));
        // The press and its release are both reported at the click's position. Only the third read
        // returns to where the pointer really is.
        Assert.Equal((new(10, 10), true), presses.Read(new(99, 99), isDown: false));
        Assert.Equal((new(10, 10), false), presses.Read(new(99, 99), isDown: false));
        Assert.Equal((new(99, 99), false), presses.Read(new(99, 99), isDown: false));
        // The button is still held: a drag that starts at the position of the press.
        presses.AddClick(new(10, 10));
        Assert.Equal((new(10, 10), true), presses.Read(new(99, 99), isDown: true));
        Assert.Equal((new(99, 99), true), presses.Read(new(99, 99), isDown: true));

        void ReadFrame(int pressed, bool isDown, bool hasPolled = true)
        {
            for (; pressed > 0; pressed--) presses.Add(Key.Space);
            // Read takes the polled state from the set and replaces it with the state to report,
            // so the key is set before and evaluated after it.
            keys[Key.Space] = isDown;
            presses.Read(keys, hasPolled, keepsOrder: false);
            reportedStates += keys[Key.Space] ? '#' : '.';
        }
    }

    /// <summary>
    /// Runs one frame and lists the states that apply. The frame of a press gives "down held", and
    /// an idle action gives an empty text.
    /// </summary>
    private static string StepAndDescribe(TestWorld world, InputAction action)
    {
        world.Step();
        return string.Join(' ', new[]
        {
            action.WentDown ? "down" : "", action.IsHeld ? "held" : "", action.WentUp ? "up" : "",
        }.Where(state => state != ""));
    }
}
