using System.Numerics;

namespace Eightfold;

/// <summary>Leads to a pair of chests, or to one that is there for a while, and says when one of them opens for nothing.</summary>
public sealed class ChestTab : SceneComponent
{
    /// <summary>The chest for common keys.</summary>
    public int Common { get; set; }

    public int Golden { get; set; }

    /// <summary>Whose weapons are all that comes out; below 0 for nobody.</summary>
    public int Caller { get; set; } = -1;

    /// <summary>What stands behind the chests. Some tabs share one.</summary>
    [FromTemplate] public SceneObject? Scenery { get; private set; }

    [FromTemplate] public Toggle Toggle { get; private set; } = null!;

    [FromTemplate] private SceneObject Gift { get; set; } = null!;

    [FromTemplate] private Text TimeLeft { get; set; } = null!;

    /// <summary>It makes room for what stands below it.</summary>
    [FromTemplate] private UiTransform Label { get; set; } = null!;

    public ShopGachaPack ChestFor(bool isCommon) => Loaders.ShopGacha.Get()!.GetShopGachaPack(isCommon ? Common : Golden)!;

    public void Show(PlayerContext player)
    {
        var left = ChestFor(isCommon: false).SecondsLeft(player);
        Object.ActiveSelf = left != 0;
        Gift.ActiveSelf = ChestFor(isCommon: true).IsFreeOrForVideo(player) || ChestFor(isCommon: false).IsFreeOrForVideo(player);
        TimeLeft.Content = left is not { } seconds || Gift.ActiveSelf ? "" : TimeHelper.ToTimeSpanString(seconds);
        Label.Offset = new Vector2(0, Gift.ActiveSelf || left > 0 ? 12 : 0);
    }
}
