using System.Numerics;

namespace Eightfold;

/// <summary>Stage of a land on its rock, with the bridge to the next stage. The bridge turns golden when the stage has been completed.</summary>
public sealed class LandStageView : SceneComponent
{
    private static readonly Vector2 OffsetBesideHero = new(50, 0);

    [FromTemplate] public StageNode Node { get; set; } = null!;

    /// <summary>Rock below the stage, tinted in the colour of the land's light.</summary>
    [FromTemplate] private Image Rock { get; set; } = null!;

    [FromTemplate] private Image? Bridge { get; set; }

    /// <param name="isWithHero">Whether the hero figure stands on the same rock.</param>
    /// <param name="isLast">Whether no other stage follows on this map.</param>
    public void Show(bool isPassed, bool isWithHero, bool isLast)
    {
        Node.Rect.AnchoredPosition = isWithHero ? OffsetBesideHero : Vector2.Zero;
        Rock.Color = World.Skeletons.LightColor;
        if (Bridge == null) return;
        Bridge.Sprite = World.Assets.Sprite(isPassed ? "lands/bridge_won" : "lands/bridge");
        Bridge.Object.ActiveSelf = !isLast;
    }
}
