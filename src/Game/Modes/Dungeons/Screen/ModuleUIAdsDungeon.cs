namespace Eightfold;

/// <summary>Popup that offers a dungeon ticket for watching an ad, a limited number of times per day.</summary>
public sealed class ModuleUIAdsDungeon : AnimatorUGUIPanel
{
    private DailyDungeonData _dungeon = null!;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Image IconTicket { get; set; } = null!;

    /// <summary>Hint that the player has no ticket, but can earn one.</summary>
    [FromTemplate] private Text Descriptions { get; set; } = null!;

    /// <summary>Number of ads that the player can still watch today.</summary>
    [FromTemplate] private Text Limit { get; set; } = null!;

    [FromTemplate] private Button WatchAds { get; set; } = null!;

    public static void Offer(DailyDungeonData dungeon) => MainMenuCanvas.Open<ModuleUIAdsDungeon>(MainMenuPanelType.Dungeon_Ads)?.Show(dungeon);

    public void OnclickWatchAds() =>
        AdsManager.Instance.WatchForReward($"ads_dungeon_{_dungeon.Id}", isSkipAds => DailyDungeonHandler.WatchAdsTicket(_dungeon.Id, isSkipAds));

    protected override void OnCreated() => DungeonSignals.Changed.Listen(this, () =>
    {
        if (IsOpened) Refresh();
    });

    private void Show(DailyDungeonData dungeon)
    {
        _dungeon = dungeon;
        Title.Content = $"{dungeon.Name}_title".Localize();
        IconTicket.Sprite = IconHelper.GetSpriteResource(TypeResources.Money, (int)dungeon.Cost.MoneyType);
        Refresh();
    }

    private void Refresh()
    {
        var (max, watched) = (_dungeon.MaxAdTicketsFor(PlayerContext.Local), DataAccountPlayer.PlayerDailyDungeon?.GetAdTicketsToday(_dungeon.Id) ?? 0);
        var left = Math.Max(0, max - watched);
        Descriptions.Object.ActiveSelf = left > 0 && !ResourcesUtil.Instance.IsEnough(_dungeon.Cost);
        Limit.Content = $"{"limit".Localize()} <color={(left > 0 ? TextColors.Good : TextColors.Bad)}>{left}</color>/{max}";
        WatchAds.Interactable = left > 0;
    }
}
