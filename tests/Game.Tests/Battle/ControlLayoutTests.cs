/*
 * Drives the on-screen battle controls with simulated pointer input: in the layout editor, where
 * buttons can be dragged, and in a fight, where they must stay put. The editor tests begin with
 * OpenLayoutEditor, and GetPosition reads where a button is. Each press, move or lift is followed
 * by at least one world step, in which the game can react before anything is checked. xUnit
 * creates a new instance for each test case, so every case has its own world, which Dispose ends.
 */
using System.Numerics;

namespace Eightfold.Tests;

public sealed class ControlLayoutTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>Buttons dropped outside the screen return, unsaved changes are discarded, and saved ones apply to the next battle.</summary>
    [Fact]
    public void ButtonLayoutCanBeChangedAndSaved()
    {
        var controls = OpenLayoutEditor();
        var defaultPosition = GetPosition(controls, "attack");
        Drag("attack", new Vector2(-300, 200));
        Assert.Equal(defaultPosition + new Vector2(-300, 200), GetPosition(controls, "attack"));
        // The button must return to where this drag began, not to its default position.
        Drag("attack", new Vector2(2000, 0));
        Assert.Equal(defaultPosition + new Vector2(-300, 200), GetPosition(controls, "attack"));
        Assert.True(controls.IsModified);
        controls.LoadPositions();
        Assert.Equal(defaultPosition, GetPosition(controls, "attack"));

        Drag("jump", new Vector2(-200, 100));
        var jumpPosition = GetPosition(controls, "jump");
        controls.SavePositions();
        Assert.False(controls.IsModified);
        // With the old controls gone, the next editor can get the positions only from what was
        // saved.
        controls.Object.DestroyNow();

        controls = OpenLayoutEditor();
        // The attack button is back at its default because LoadPositions dropped its change before
        // the save.
        Assert.Equal((defaultPosition, jumpPosition), (GetPosition(controls, "attack"), GetPosition(controls, "jump")));
        controls.ResetPositions();
        Assert.NotEqual(jumpPosition, GetPosition(controls, "jump"));
        Assert.Empty(_world.LoggedProblems);

        void Drag(string control, Vector2 offset)
        {
            var rect = (UiTransform)controls.Object.Child(control)!.Transform;
            var from = Canvas.ToScreen(rect.ConvertTo((UiTransform)controls.Transform, rect.Area.Center));
            // The offset is added in the controls' own units and only then converted to pixels, so
            // it can be compared with anchored positions at any canvas scale. The ratio of
            // distances below is pixels per unit: if 100 units cover 50 pixels, the threshold of
            // 12 becomes 6.
            var to = Canvas.ToScreen(rect.ConvertTo((UiTransform)controls.Transform, rect.Area.Center) + offset);
            // The first 12 pixels only start the drag and don't move the button.
            var dragThreshold = Vector2.Normalize(to - from) * 12 * Vector2.Distance(from, to) / offset.Length();
            _world.Input.PressAt(from.X, from.Y);
            _world.Step();
            _world.Input.MoveTo(to.X + dragThreshold.X, to.Y + dragThreshold.Y);
            _world.Step();
            _world.Input.Lift();
            _world.Step();
        }
    }

    /// <summary>The frames around the controls pulse, although the editor pauses the game.</summary>
    [Fact]
    public void FramesPulseDuringPause()
    {
        var controls = OpenLayoutEditor();
        GameApp.PauseGame(controls.Object);
        var frame = controls.Object.Child("attack/handle")!.Transform;
        var scale = frame.LocalScale;
        _world.Step(20);
        Assert.NotEqual(scale, frame.LocalScale);
    }

    /// <summary>Players press hard in a fight, and their finger or the mouse slips. The button stays in place and held.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void ButtonStaysHeldInPlaceWhilePointerSlips(int pointer)
    {
        World.Assets.Template("scenes/training/controls")!.Create();
        HeroBattle.Start("####################");
        _world.Input.PressAt(960, 540, pointer);
        _world.Step(60);
        _world.Input.Lift(pointer);
        _world.Step(2);
        var dash = BattleControls.Current!.Object.Child("dash")!;
        var position = GetPosition(BattleControls.Current, "dash");
        var center = Canvas.ToScreen(dash.Child("face")!.Transform.Position.AsVector2());
        _world.Input.PressAt(center.X, center.Y, pointer);
        _world.Step();
        // This slip is about 99 pixels long, far more than the 12 that start a drag in the editor.
        _world.Input.MoveTo(center.X + 70, center.Y - 70, pointer);
        _world.Step(3);
        Assert.Equal((true, position), (World.Input[HeroControls.Dash].IsHeld, GetPosition(BattleControls.Current, "dash")));
        _world.Input.Lift(pointer);
        _world.Step();
        Assert.False(World.Input[HeroControls.Dash].IsHeld);
    }

    private static Vector2 GetPosition(BattleControls controls, string control)
    {
        // Conversion to the screen and back leaves small float errors, which rounding to whole
        // units hides from the exact comparisons.
        var position = ((UiTransform)controls.Object.Child(control)!.Transform).AnchoredPosition;
        return new Vector2(MathF.Round(position.X), MathF.Round(position.Y));
    }

    /// <summary>
    /// The steps let the new controls run before they switch to editing, and again before a test
    /// reads positions or presses a button.
    /// </summary>
    private BattleControls OpenLayoutEditor()
    {
        var controls = World.Assets.Template("scenes/training/controls")!.Create().Get<BattleControls>()!;
        _world.Step(2);
        controls.StartArranging();
        _world.Step(2);
        return controls;
    }
}
