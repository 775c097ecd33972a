using System.Numerics;

namespace Eightfold.Tests;

public class MouseCollisionTests
{
    [Fact]
    public void OnlyAPressOnTheThingIsTold()
    {
        using var world = new GameWorld();
        new SceneObject("camera").Add<Camera>();
        var thing = new SceneObject("thing");
        thing.Add<CircleCollider>().Radius = 1;
        var told = new List<string>();
        var pressed = thing.Add<MouseCollisionEvent>();
        pressed.OnMouseDown.Add(_ => told.Add("down"));
        pressed.OnMouseUp.Add(_ => told.Add("up"));
        world.Step();
        var (middle, beside) = (ToScreen(Vector2.Zero), ToScreen(new Vector2(1.5f, 0)));

        Press(beside, middle);
        Assert.Empty(told);
        Press(middle, beside);
        Assert.Equal(["down", "up"], told);

        void Press(Vector2 from, Vector2 to)
        {
            world.Input.PressAt(from.X, from.Y);
            world.Step();
            world.Input.MoveTo(to.X, to.Y);
            world.Step();
            world.Input.Lift();
            world.Step();
        }

        static Vector2 ToScreen(Vector2 point) => World.Painter.MainCamera!.ToScreen(point);
    }
}
