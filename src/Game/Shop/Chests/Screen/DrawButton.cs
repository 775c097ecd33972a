namespace Eightfold;

/// <summary>Button that draws from a chest once or ten times. It shows the current price: free, an ad, a key or gems.</summary>
public sealed class DrawButton : SceneComponent
{
    [FromTemplate] public PriceButton Price { get; private set; } = null!;

    [FromTemplate] private SceneObject? FreeDrawBadge { get; set; }

    /// <summary>Time until the next free draw.</summary>
    [FromTemplate] private Text? NextFreeDraw { get; set; }

    /// <param name="isGold">Whether the button is golden, because it is the recommended one.</param>
    public void Show(ShopChest chest, bool isSingle, PlayerContext player, bool isGold)
    {
        var isFreeOrForAd = isSingle && chest.IsFreeOrForAd(player);
        if (FreeDrawBadge.OrNull() is { } badge) badge.ActiveSelf = isFreeOrForAd;
        if (NextFreeDraw.OrNull() is { } label) label.Content = chest.FreeDrawInterval > 0 && !isFreeOrForAd
            && (chest.BaseMaxAdDraws == 0 || chest.RemainingAdDraws(player) > 0)
            ? $"{"free_in".Localize()} {TimeHelper.FormatTime(chest.SecondsToFreeDraw(player))}" : "";
        if (isFreeOrForAd && chest.IsFree(player)) Price.Show(TextKeys.FREE.Localize(), icon: null, isEnabled: true, isGold: true);
        else if (isFreeOrForAd)
            Price.Show(UtilityGame.Format("free_left".Localize(), chest.RemainingAdDraws(player)), World.Assets.Sprite("hub/icon_video"), isEnabled: true,
                isGold: false);
        else
        {
            var cost = DrawPrice.GetCurrent(isSingle, chest);
            Price.Show(cost.Value.Format(), IconHelper.GetIcon(ResourceType.Money, (int)cost.MoneyType), isEnabled: true, isGold,
                isUnaffordable: !ResourcesUtil.Instance.CanAfford(cost));
        }
    }
}
