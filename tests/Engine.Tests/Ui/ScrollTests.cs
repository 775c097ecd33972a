/*
 * Checks where a ScrollView's content comes to rest after drags, flings, wheel turns, moves of the
 * scroll bar and ScrollTo. CreateView builds the same view of 400 by 400 for the tests, so the
 * content's height sets the range: height minus 400, which is 600 for a height of 1000. Position.Y
 * is 0 at the top and grows as the content moves up. Pointer coordinates grow downwards, so a drag
 * to a smaller y scrolls on. Much of the movement is spread over frames, so tests step until it
 * has settled before they compare the end position.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests;

public class ScrollTests
{
    internal static ScrollView CreateView(UiTestWorld screen, float contentHeight)
    {
        var view = screen.AddElement("view", new Area(-200, -200, 400, 400));
        view.Object.Add<Image>();
        view.Object.Add<ClipArea>();
        var content = screen.AddElement("content", new Area(-200, 0, 400, contentHeight), view);
        return view.Object.Add<ScrollView>(scroll => scroll.Content = content);
    }

    [Fact]
    public void FlungContentReturnsToItsEnd()
    {
        using var screen = new UiTestWorld();
        var view = CreateView(screen, contentHeight: 1000);
        screen.Step();
        screen.PressAt(view);
        // Ten moves from 540 to 180 drag by 360 in all, so getting past 600 later is due to the
        // speed that the content keeps after the lift.
        for (var y = 540; y > 140; y -= 40)
        {
            screen.Input.MoveTo(960, y);
            screen.Step();
        }
        screen.Lift();
        var maxPosition = 0f;
        for (var i = 0; i < 240; i++)
        {
            screen.Step();
            maxPosition = MathF.Max(maxPosition, view.Position.Y);
        }
        Assert.True(maxPosition > 600, $"{maxPosition}");
        Assert.Equal(600, view.Position.Y);
        Assert.Equal(new Vector2(0, 600), view.MaxPosition);
    }

    /// <summary>On a slow machine, the pointer only moves in the first of several logic frames.</summary>
    [Fact]
    public void FlingGoesAsFarAtLowFrameRates()
    {
        var expectedPosition = Fling(framesPerPicture: 1);
        // The drag itself covers 400, so more than half of this way is coasting.
        Assert.True(expectedPosition > 800, $"{expectedPosition}");
        Assert.Equal(expectedPosition, Fling(framesPerPicture: 4), 1f);

        static float Fling(int framesPerPicture)
        {
            using var screen = new UiTestWorld();
            var view = CreateView(screen, contentHeight: 5000);
            screen.Step();
            screen.PressAt(view);
            for (var y = 540; y > 140;)
            {
                // Both rates cover 400 in 20 logic frames: 20 moves of 20, or 5 moves of 80 with 4
                // frames each. A speed taken from the last frame alone would be 0 in the second
                // case, as the pointer rests then.
                screen.Input.MoveTo(960, y -= 20 * framesPerPicture);
                World.Advance(framesPerPicture * Clock.FrameLength);
            }
            screen.Lift();
            screen.Step(240);
            return view.Position.Y;
        }
    }

    /// <summary>Content that is still returning from beyond its end follows a new drag from where it is.</summary>
    [Fact]
    public void DragTakesOverReturningContent()
    {
        using var screen = new UiTestWorld();
        var view = CreateView(screen, contentHeight: 1000);
        screen.Step();
        Drag(distance: 200);
        screen.Lift();
        screen.Step(3);
        Assert.InRange(view.Position.Y, -100, -60);
        var previousPosition = view.Position.Y;
        Drag(distance: 13);
        // If the drag started from 0 instead, the position would jump by at least 60.
        Assert.Equal(previousPosition, view.Position.Y, 15f);

        void Drag(float distance)
        {
            screen.PressAt(view);
            screen.Input.MoveTo(960, 540 + distance);
            screen.Step();
        }
    }

    /// <summary>Texts at rest are drawn at whole pixels. If the content weren't, they would shift when it comes to rest.</summary>
    [Fact]
    public void ContentMovesByWholePixels()
    {
        using var screen = new UiTestWorld(new Vector2(1280, 720));
        var view = CreateView(screen, contentHeight: 1000);
        var start = Canvas.ToScreen(view.Content.Position.AsVector2()).Y;
        view.OnWheel(new Vector2(0, -1));
        for (var i = 0; i < 60; i++)
        {
            screen.Step();
            var distance = start - Canvas.ToScreen(view.Content.Position.AsVector2()).Y;
            Assert.Equal(MathF.Round(distance), distance, 0.01f);
        }
        // With 1920 units across 1280 pixels, 140 units are 93.3 pixels. So Position keeps the
        // exact target, while the content is placed at a whole pixel.
        Assert.Equal(140, view.Position.Y);
    }

    /// <summary>A handle that was dragged beyond the end only returns together with the pointer.</summary>
    [Fact]
    public void HandleOfTheScrollBarFollowsThePointer()
    {
        using var screen = new UiTestWorld();
        var view = CreateView(screen, contentHeight: 1000);
        var bar = Template.FromText("<object anchor='stretch right' size='14 0'><Image /><ScrollBar /><object name='handle' anchor='fill' /></object>").Create(view.Transform);
        screen.Step();
        screen.PressAt(bar.Get<ScrollBar>()!);
        // From 12 to 112 the pointer moves 100 and the content 250, or 2.5 per unit. At 512 that
        // would be 1250 and at 412 still 1000, both beyond the end at 600, so the content moves
        // back only at 112.
        foreach (var (offset, expected) in ((int, float)[])[(12, 0), (112, 250), (512, 600), (412, 600), (112, 250)])
        {
            screen.MoveTo(view, new Vector2(193, offset));
            Assert.Equal(expected, view.Position.Y, 0.1f);
        }
    }

    /// <summary>The wheel can be turned during a click, whose release must not change where the content stops.</summary>
    [Fact]
    public void ClickKeepsTheTargetOfTheWheel()
    {
        using var screen = new UiTestWorld();
        var view = CreateView(screen, contentHeight: 1000);
        screen.Step();
        screen.PressAt(view);
        view.OnWheel(new Vector2(0, -1));
        screen.Step(3);
        screen.Lift();
        screen.Step(120);
        Assert.Equal(140, view.Position.Y);
    }

    [Fact]
    public void PositionIsClampedWhenTheViewGrows()
    {
        using var screen = new UiTestWorld();
        var view = CreateView(screen, contentHeight: 1000);
        for (var i = 0; i < 2; i++)
        {
            // One notch scrolls by 140, so 20 ask for 2800 and stop at 600.
            view.OnWheel(new Vector2(0, -20));
            screen.Step(120);
            Assert.Equal(600, view.Position.Y);
        }
        // The view is now higher than its content, 1200 against 1000, so nothing is left to scroll
        // and the position has to return to 0 without input.
        view.Rect.SizeDelta = new Vector2(400, 1200);
        screen.Step(120);
        Assert.Equal(0, view.Position.Y);
    }

    [Fact]
    public void ScrollToBringsAChildIntoView()
    {
        using var screen = new UiTestWorld();
        var view = CreateView(screen, contentHeight: 1000);
        // The child is 100 high and begins 700 below the top of the content.
        var child = screen.AddElement("child", new Area(0, 500 - 800, 50, 100), view.Content);
        view.ScrollTo(child);
        // The child ends 800 below the top, so 400 is the smallest scroll that shows it whole. At
        // 600 the view shows 600 to 1000, which includes the child, and ScrollTo leaves the
        // position alone.
        Assert.Equal(400, view.Position.Y, 0.01f);
        view.Position = new Vector2(0, 600);
        view.ScrollTo(child);
        Assert.Equal(600, view.Position.Y, 0.01f);
    }
}
