using System.Numerics;

namespace Eightfold;

/// <summary>Tab for a pair of chests, or for one chest that is available for a limited time. It shows whether a draw is free.</summary>
public sealed class ChestTab : SceneComponent
{
    /// <summary>Id of the chest that is opened with common keys.</summary>
    public int Common { get; set; }

    public int Golden { get; set; }

    /// <summary>Id of the hero whose weapons the chest contains exclusively; -1 for none.</summary>
    public int Caller { get; set; } = -1;

    /// <summary>Background behind the chests. Some tabs share one.</summary>
    [FromTemplate] public SceneObject? Scenery { get; private set; }

    [FromTemplate] public Toggle Toggle { get; private set; } = null!;

    [FromTemplate] private SceneObject Gift { get; set; } = null!;

    [FromTemplate] private Text TimeLeft { get; set; } = null!;

    /// <summary>Moves up when there is a text below.</summary>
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
