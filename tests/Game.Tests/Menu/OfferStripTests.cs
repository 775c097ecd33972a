/*
 * Creates the offer strip in a game world, optionally drags it, lets frames pass and compares the
 * title on the slide with the name of the expected pack.
 */
using System.Numerics;

namespace Eightfold.Tests;

public class OfferStripTests
{
    private const float Width = 560;

    /// <summary>The carousel advances automatically, except while the player drags it. A long drag changes the slide, a short one doesn't.</summary>
    [Theory]
    [InlineData(0, 560, 0)]
    [InlineData(0, 660, 1)]
    [InlineData(-0.5f, 60, 1)]
    [InlineData(0.5f, 60, 2)]
    [InlineData(0.1f, 60, 0)]
    public void PicturesTakeTurnsAndCanBeTurned(float pulled, int frames, int expected)
    {
        using var world = new GameWorld();
        GameManager.SetServerTime(1_000_000);
        var packs = Loaders.SpecialOfferData.Get()!.Packs;
        DataAccountPlayer.PlayerSpecialOffer = new PlayerSpecialOffer { OpeningTimes = packs.ToDictionary(pack => pack.Id, _ => 1_000_000L) };
        var strip = World.Assets.Template("ui/hub/offer_strip")!.Create().Get<OfferCarousel>()!;
        world.Step();
        if (pulled != 0)
        {
            IDragTarget hand = strip;
            Assert.True(hand.OnDragBegin(null!, new Vector2(9, 0)));
            // The distance is a share of the width: -0.5 is 280 units to the left and leads to
            // pack 1, 0.5 leads from pack 0 back to pack 2, and 0.1, or 56 units, changes nothing.
            hand.OnDrag(null!, new Vector2(pulled * Width, 0));
            // The drag is still held here, and outlasts the 660 frames after which an untouched
            // strip has moved on.
            world.Step(700);
            Assert.Equal(packs[0].GetName(), GetTitle());
            hand.OnDragEnd(null!);
        }
        world.Step(frames);
        Assert.Equal(packs[expected].GetName(), GetTitle());

        string GetTitle() => strip.Object.Child("strip/slide/title")!.Get<Text>()!.Content;
    }
}
