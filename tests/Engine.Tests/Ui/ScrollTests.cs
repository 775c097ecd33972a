using System.Numerics;

namespace Eightfold.Engine.Tests;

public class ScrollTests
{
    internal static ScrollView Make(Screen screen, float contentHeight)
    {
        var view = screen.Element("view", new Area(-200, -200, 400, 400));
        view.Object.Add<Image>();
        view.Object.Add<ClipArea>();
        var content = screen.Element("content", new Area(-200, 0, 400, contentHeight), view);
        return view.Object.Add<ScrollView>(scroll => scroll.Content = content);
    }

    [Fact]
    public void AThrownContentComesBackToItsEnd()
    {
        using var screen = new Screen();
        var view = Make(screen, contentHeight: 1000);
        screen.Step();
        screen.PressAt(view);
        for (var y = 540; y > 140; y -= 40)
        {
            screen.Input.MoveTo(960, y);
            screen.Step();
        }
        screen.Lift();
        var farthest = 0f;
        for (var i = 0; i < 240; i++)
        {
            screen.Step();
            farthest = MathF.Max(farthest, view.Position.Y);
        }
        Assert.True(farthest > 600, $"{farthest}");
        Assert.Equal(600, view.Position.Y);
        Assert.Equal(new Vector2(0, 600), view.MaxPosition);
    }

    [Fact]
    public void WhatWasWheeledToItsEndComesBackWhenTheEndComesNearer()
    {
        using var screen = new Screen();
        var view = Make(screen, contentHeight: 1000);
        for (var i = 0; i < 2; i++)
        {
            view.OnWheel(new Vector2(0, -20));
            screen.Step(120);
            Assert.Equal(600, view.Position.Y);
        }
        view.Rect.SizeDelta = new Vector2(400, 1200);
        screen.Step(120);
        Assert.Equal(0, view.Position.Y);
    }

    [Fact]
    public void AChildIsBroughtIntoView()
    {
        using var screen = new Screen();
        var view = Make(screen, contentHeight: 1000);
        // The child is 100 high and begins 700 below the top of the content.
        var child = screen.Element("child", new Area(0, 500 - 800, 50, 100), view.Content);
        view.ScrollTo(child);
        Assert.Equal(400, view.Position.Y, 0.01f);
        view.Position = new Vector2(0, 600);
        view.ScrollTo(child);
        Assert.Equal(600, view.Position.Y, 0.01f);
    }
}
