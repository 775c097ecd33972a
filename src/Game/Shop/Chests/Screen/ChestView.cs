/*
 * Draws a chest in one of two metals and two states. Show sets the sprites and all visibility
 * flags on each call, so nothing carries over from the previous chest.
 */
namespace Eightfold;

/// <summary>Image of a golden or bronze chest, closed or open.</summary>
public sealed class ChestView : SceneComponent
{
    [FromTemplate] private Image Lid { get; set; } = null!;
    [FromTemplate] private Image OpenLid { get; set; } = null!;
    [FromTemplate] private Image Box { get; set; } = null!;

    /// <summary>Light that shines out of the closed chest.</summary>
    [FromTemplate] private SceneObject Glow { get; set; } = null!;

    [FromTemplate] private SceneObject Treasure { get; set; } = null!;

    public void Show(bool isGolden, bool isOpen = false)
    {
        // Becomes part of three asset names, so each metal needs a matching lid, open lid and box.
        var metal = isGolden ? "gold" : "bronze";
        Lid.Sprite = World.Assets.Sprite($"Shop/chests/lid_{metal}");
        OpenLid.Sprite = World.Assets.Sprite($"Shop/chests/lid_open_{metal}");
        Box.Sprite = World.Assets.Sprite($"Shop/chests/box_{metal}");
        // Closed lid and glow are the exact opposite of open lid and treasure.
        Lid.Object.ActiveSelf = Glow.ActiveSelf = !isOpen;
        OpenLid.Object.ActiveSelf = Treasure.ActiveSelf = isOpen;
    }
}
