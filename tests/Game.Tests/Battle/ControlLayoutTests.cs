using System.Numerics;

namespace Eightfold.Tests;

public sealed class ControlLayoutTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>Buttons dropped outside the screen return, unsaved changes are discarded, and saved ones apply to the next battle.</summary>
    [Fact]
    public void ButtonsStayWhereTheyWerePut()
    {
        var controls = Begin();
        var home = Place(controls, "attack");
        Drag("attack", new Vector2(-300, 200));
        Assert.Equal(home + new Vector2(-300, 200), Place(controls, "attack"));
        Drag("attack", new Vector2(2000, 0));
        Assert.Equal(home + new Vector2(-300, 200), Place(controls, "attack"));
        Assert.True(controls.IsModified);
        controls.LoadControlConfiguration();
        Assert.Equal(home, Place(controls, "attack"));

        Drag("jump", new Vector2(-200, 100));
        var jump = Place(controls, "jump");
        controls.SaveControlConfiguration();
        Assert.False(controls.IsModified);
        controls.Object.DestroyNow();

        controls = Begin();
        Assert.Equal((home, jump), (Place(controls, "attack"), Place(controls, "jump")));
        controls.ResetControlConfiguration();
        Assert.NotEqual(jump, Place(controls, "jump"));
        Assert.Empty(_world.Complaints);

        void Drag(string control, Vector2 way)
        {
            var rect = (UiTransform)controls.Object.Child(control)!.Transform;
            var from = Canvas.ToScreen(rect.ConvertTo((UiTransform)controls.Transform, rect.Area.Center));
            var to = Canvas.ToScreen(rect.ConvertTo((UiTransform)controls.Transform, rect.Area.Center) + way);
            // The first 12 pixels only start the drag and don't move the button.
            var more = Vector2.Normalize(to - from) * 12 * Vector2.Distance(from, to) / way.Length();
            _world.Input.PressAt(from.X, from.Y);
            _world.Step();
            _world.Input.MoveTo(to.X + more.X, to.Y + more.Y);
            _world.Step();
            _world.Input.Lift();
            _world.Step();
        }
    }

    private static Vector2 Place(InputGameController controls, string control)
    {
        var place = ((UiTransform)controls.Object.Child(control)!.Transform).AnchoredPosition;
        return new Vector2(MathF.Round(place.X), MathF.Round(place.Y));
    }

    private InputGameController Begin()
    {
        var controls = World.Assets.Template("scenes/training/controls")!.Create().Get<InputGameController>()!;
        _world.Step(2);
        controls.ActiveControlConfiguration();
        _world.Step(2);
        return controls;
    }
}
