namespace Eightfold;

/// <summary>Button that draws from a chest once or ten times. It shows the current price: free, an ad, a key or gems.</summary>
public sealed class DrawButton : SceneComponent
{
    [FromTemplate] public PriceButton Price { get; private set; } = null!;

    [FromTemplate] private SceneObject? Gift { get; set; }

    /// <summary>Time until the next free draw.</summary>
    [FromTemplate] private Text? FreeIn { get; set; }

    /// <param name="isGold">Whether the button is golden, because it is the recommended one.</param>
    public void Show(ShopGachaPack chest, bool isSingle, PlayerContext player, bool isGold)
    {
        var isGift = isSingle && chest.IsFreeOrForVideo(player);
        if (Gift.OrNull() is { } gift) gift.ActiveSelf = isGift;
        if (FreeIn.OrNull() is { } label) label.Content = chest.FreeDrawInterval > 0 && !isGift && (chest.BaseMaxVideos == 0 || chest.VideosLeft(player) > 0)
            ? $"{"free_in".Localize()} {TimeHelper.ToTimeSpanString(chest.SecondsToFreeDraw(player))}" : "";
        if (isGift && chest.IsFree(player)) Price.Show(Keys.FREE.Localize(), icon: null, isOn: true, isGold: true);
        else if (isGift)
            Price.Show(UtilityGame.Format("free_left".Localize(), chest.VideosLeft(player)), World.Assets.Sprite("hub/icon_video"), isOn: true, isGold: false);
        else
        {
            var cost = GachaHelper.GetMoneyCurrent(isSingle, chest);
            Price.Show(cost.Value.Format(), IconHelper.GetSpriteResource(TypeResources.Money, (int)cost.MoneyType), isOn: true, isGold,
                isTooDear: !ResourcesUtil.Instance.IsEnough(cost));
        }
    }
}
