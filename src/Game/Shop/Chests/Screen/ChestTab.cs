using System.Numerics;

namespace Eightfold;

/// <summary>Tab for a pair of chests, or for one chest that is available for a limited time. It shows whether a draw is free.</summary>
public sealed class ChestTab : SceneComponent
{
    /// <summary>Id of the chest that is opened with common keys.</summary>
    public int CommonChestId { get; set; }

    public int GoldenChestId { get; set; }

    /// <summary>Id of the hero whose weapons the chest contains exclusively; -1 for none.</summary>
    public int FeaturedHeroId { get; set; } = -1;

    /// <summary>Background behind the chests. Some tabs share one.</summary>
    [FromTemplate] public SceneObject? Scenery { get; private set; }

    [FromTemplate] public Toggle Toggle { get; private set; } = null!;

    [FromTemplate] private SceneObject FreeDrawBadge { get; set; } = null!;

    [FromTemplate] private Text TimeLeft { get; set; } = null!;

    /// <summary>Name of the tab. It moves up when there is a text below it.</summary>
    [FromTemplate] private UiTransform Label { get; set; } = null!;

    public ShopChest ChestFor(bool isCommon) => AssetPaths.ShopChests.Get()!.GetChest(isCommon ? CommonChestId : GoldenChestId)!;

    public void Show(PlayerContext player)
    {
        var secondsLeft = ChestFor(isCommon: false).SecondsLeft(player);
        Object.ActiveSelf = secondsLeft != 0;
        FreeDrawBadge.ActiveSelf = ChestFor(isCommon: true).IsFreeOrForAd(player) || ChestFor(isCommon: false).IsFreeOrForAd(player);
        TimeLeft.Content = secondsLeft is { } seconds ? TimeHelper.FormatTime(seconds) : "";
        Label.ExtraOffset = new Vector2(0, FreeDrawBadge.ActiveSelf || secondsLeft > 0 ? 12 : 0);
    }
}
