namespace Eightfold;

/// <summary>Popup that offers a dungeon ticket for watching an ad, a limited number of times per day.</summary>
public sealed class ModuleUIAdsDungeon : AnimatedPanel
{
    private DailyDungeonData _dungeon = null!;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Image IconTicket { get; set; } = null!;

    /// <summary>Hint that the player has no ticket, but can earn one.</summary>
    [FromTemplate] private Text MissingTicketHint { get; set; } = null!;

    /// <summary>Number of ads that the player can still watch today.</summary>
    [FromTemplate] private Text AdsLeftText { get; set; } = null!;

    [FromTemplate] private Button WatchAdButton { get; set; } = null!;

    public static void Offer(DailyDungeonData dungeon) => MainMenuCanvas.Open<ModuleUIAdsDungeon>(PanelType.DungeonTicketAd)?.Show(dungeon);

    public void OnclickWatchAds() =>
        AdsManager.Instance.WatchForReward($"ads_dungeon_{_dungeon.Id}", isAdSkipped => DailyDungeonHandler.EarnTicketByAd(_dungeon.Id, isAdSkipped));

    protected override void OnCreated() => DungeonSignals.TicketsChanged.Listen(this, () =>
    {
        if (IsOpened) Refresh();
    });

    protected internal override void OnAccountReloaded() => Refresh();

    private void Show(DailyDungeonData dungeon)
    {
        _dungeon = dungeon;
        Title.Content = $"{dungeon.Name}_title".Localize();
        IconTicket.Sprite = IconHelper.GetIcon(ResourceType.Money, (int)dungeon.Cost.MoneyType);
        Refresh();
    }

    private void Refresh()
    {
        var (max, watched) = (_dungeon.MaxAdTicketsFor(PlayerContext.Local), DataAccountPlayer.PlayerDailyDungeon?.GetAdTicketsToday(_dungeon.Id) ?? 0);
        var left = Math.Max(0, max - watched);
        MissingTicketHint.Object.ActiveSelf = left > 0 && !ResourcesUtil.Instance.CanAfford(_dungeon.Cost);
        AdsLeftText.Content = $"{"limit".Localize()} <color={(left > 0 ? TextColors.Good : TextColors.Bad)}>{left}</color>/{max}";
        WatchAdButton.Interactable = left > 0;
    }
}
