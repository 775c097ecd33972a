/*
 * Shows the player's arena standing and team, and leads to the search for an opponent. OnCreated
 * connects signals, slots and buttons once; each activation then draws the data that is already
 * stored. Answers from the server that arrive later redraw the rank or the lineup through those
 * signals. ShowRank and ShowLineup read the account data anew on each call, so they can run in any
 * order.
 */
using R3;

namespace Eightfold;

/// <summary>The player's arena rank, rating and team, and the button that searches for an opponent.</summary>
public sealed class ArenaFightPanel : SceneComponent
{
    /// <summary>
    /// Both the price on the button and the check in OnFightClick use this value, so a change here
    /// keeps them in step.
    /// </summary>
    private static readonly Money Ticket = new(MoneyType.PVPTicket, 1);

    [FromTemplate] private Image RankIcon { get; set; } = null!;
    [FromTemplate] private Text RankTxt { get; set; } = null!;
    [FromTemplate] private Text EloTxt { get; set; } = null!;
    [FromTemplate] private TeamSlots Slots { get; set; } = null!;
    [FromTemplate] private TeamLineup Lineup { get; set; } = null!;
    [FromTemplate] private PriceButton FightButton { get; set; } = null!;
    [FromTemplate] private Button AchievementButton { get; set; } = null!;

    protected override void OnCreated()
    {
        // The rating is read from account data and the top rank's name depends on the leaderboard,
        // so either answer has to redraw the rank.
        SignalBase.Listen(this, ShowRank, AccountSignals.PartsRequestAnswered, RankingSignals.RequestAnswered);
        AccountSignals.PartsRequestAnswered.Listen(this, ShowLineup, PlayerDataType.HERO_COLLECTION);
        Slots.Changed = () =>
        {
            ShowLineup();
            // The leaderboards show the team as well.
            Object.GetInParents<ModuleUIMainArena>()!.Refresh();
        };
        FightButton.Clicked.Add(_ => OnFightClick());
        AchievementButton.Clicked.Add(_ => MainMenuCanvas.Open(PanelType.ArenaRankRewards));
        // The button stays enabled without tickets, because the click is what leads to the ticket
        // offer.
        DataAccountPlayer.Account.Info.ReactivePlayerInfo?.GetReactiveMoney(Ticket.MoneyType).Subscribe(tickets => FightButton.Show(
            $"{Ticket.Value}", IconHelper.GetIcon(ResourceType.Money, (int)Ticket.MoneyType), isEnabled: true, isGold: true,
            isUnaffordable: tickets < Ticket.Value)).AddTo(this);
    }

    protected override void OnActivated()
    {
        // The name of the highest rank depends on the leaderboard position.
        if (DataAccountPlayer.Leaderboards.Get(RankingType.ARENA_SERVER_RANKING)?.NeedsReload() != false)
            RankingHandler.RequestLeaderboards(RankingType.ARENA_SERVER_RANKING);
        ShowRank();
        ShowLineup();
    }

    private void ShowRank()
    {
        // Without arena data or a matching rank, the previous content stays.
        if (DataAccountPlayer.PlayerArena is not { } arena || ArenaRankDisplay.GetRank(arena.Elo) is not { } rank) return;
        (RankIcon.Sprite, RankTxt.Content) = (rank.GetBadge(ArenaRankDisplay.OwnBadgeIndex), rank.GetName(ArenaRankDisplay.OwnBadgeIndex));
        RankTxt.Color = rank.GetColor();
        // A negative rating is displayed as 0, although the rank above is looked up with the raw
        // value.
        EloTxt.Content = UtilityGame.Format("arena_standing".Localize(), Math.Max(0, arena.Elo).Format(), arena.BattleCount.Format());
    }

    private void ShowLineup() => Lineup.Show(DataAccountPlayer.PlayerHeroes?.GetFormation(TypeMode.PVPMode) ?? []);

    /// <summary>Offers a ticket if the player has none.</summary>
    private static void OnFightClick()
    {
        if (!ResourcesUtil.Instance.CanAfford(Ticket))
        {
            ArenaTickets.Offer();
            return;
        }
        SoundManager.Instance.PlaySound(SoundType.StartGame);
        MainMenuCanvas.Open<ModuleUIFindOpponentScreen>(PanelType.FindOpponentScreen);
    }
}
