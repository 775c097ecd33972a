/*
 * Runs the offer carousel from its template in a headless world and reads the title on the slide
 * to see which pack is shown. Time passes only through Step, so each row decides how many frames
 * go by after an optional drag.
 */
using System.Numerics;

namespace Eightfold.Tests;

public class OfferCarouselTests
{
    private const float SlideWidth = 560;

    /// <summary>The carousel advances automatically, except while the player drags it. A long drag changes the slide, a short one doesn't.</summary>
    [Theory]
    [InlineData(0, 560, 0)]
    [InlineData(0, 660, 1)]
    [InlineData(-0.5f, 60, 1)]
    [InlineData(0.5f, 60, 2)]
    [InlineData(0.1f, 60, 0)]
    public void CarouselAdvancesByTimeAndDrag(float dragDistance, int frames, int expected)
    {
        using var world = new GameWorld();
        GameManager.SetServerTime(1_000_000);
        var packs = AssetPaths.SpecialOfferData.Get()!.Packs;
        // Each pack opens at the current server time, so the expected index can refer to the whole
        // pack list.
        DataAccountPlayer.PlayerSpecialOffer = new PlayerSpecialOffer { OpeningTimes = packs.ToDictionary(pack => pack.Id, _ => 1_000_000L) };
        var carousel = World.Assets.Template("ui/hub/offer_strip")!.Create().Get<OfferCarousel>()!;
        world.Step();
        if (dragDistance != 0)
        {
            IDragTarget dragTarget = carousel;
            Assert.True(dragTarget.OnDragBegin(null!, new Vector2(9, 0)));
            dragTarget.OnDrag(null!, new Vector2(dragDistance * SlideWidth, 0));
            // Without a drag, 660 frames are enough for the next slide, so an unchanged title
            // after 700 shows that holding stops the timer.
            world.Step(700);
            Assert.Equal(packs[0].GetName(), GetTitle());
            dragTarget.OnDragEnd(null!);
        }
        world.Step(frames);
        Assert.Equal(packs[expected].GetName(), GetTitle());

        string GetTitle() => carousel.Object.Child("strip/slide/title")!.Get<Text>()!.Content;
    }
}
