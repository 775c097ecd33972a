using System.Numerics;

namespace Eightfold;

/// <summary>A rock with its stage, and the bridge to the next one: golden once it was earned.</summary>
public sealed class LandStep : SceneComponent
{
    private static readonly Vector2 Aside = new(50, 0);

    [FromTemplate] public ModuleItemNodeLevel Node { get; set; } = null!;

    /// <summary>The light of the land lies on it.</summary>
    [FromTemplate] private Image Rock { get; set; } = null!;

    [FromTemplate] private Image? Bridge { get; set; }

    /// <param name="isShared">Somebody stands there, too.</param>
    public void Show(bool isPassed, bool isShared)
    {
        Node.Rect.AnchoredPosition = isShared ? Aside : Vector2.Zero;
        Rock.Color = World.Skeletons.Light;
        if (Bridge != null) Bridge.Sprite = World.Assets.Sprite(isPassed ? "lands/bridge_won" : "lands/bridge");
    }
}
