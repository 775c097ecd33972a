namespace Eightfold.Server;

/// <summary>The arena: finds opponents, counts who is the better, pays at the end of a season, and has a shop for its coins.</summary>
public sealed class ArenaFeature : Feature
{
    private const int Opponents = 3;

    private static readonly Money Ticket = new(MoneyType.PVPTicket, 1);

    /// <summary>Points that change hands between equals are half of it.</summary>
    private const int Stake = 40;

    /// <summary>With four hundred points more one wins ten times as often as not.</summary>
    private const double Slope = 400;

    /// <summary>
    /// After each defeat in a row the next opponent is easier by so many points, and so he is for each fight that a beginner has still to learn from.
    /// </summary>
    private const int Mercy = 25;

    private const int MostMercy = 4;

    /// <summary>So often somebody attacks who is away, at most.</summary>
    private const int SecondsBetweenRaids = 5 * 3600;

    private const int MostRaids = 3;

    private const int MostLostAway = 150;

    public ArenaFeature()
    {
        Sends(PlayerDataType.ARENA, request =>
        {
            GiveUp(request.Account);
            BeRaided(request.Account);
            TellOfAttacks(request.Account);
            request.Answer.PutJson(request.Account.Get<PlayerArena>());
        });
        On(OpCode.ARENA_OPPONENT_FIND, Find);
        On(OpCode.ARENA_OPPONENT_CHANGE, request =>
        {
            var (result, found) = (PayForChange(request.Account, request.Body.GetBool()), JournalOf(request.Account).Found);
            if (result == LogicCode.SUCCESS && found.Count > 1) found.RemoveAt(0);
            return result;
        });
        On(OpCode.ARENA_PLAY, Begin);
        On(OpCode.ARENA_COMPLETE, End);
        On(OpCode.HISTORY_LIST_GET, request =>
        {
            request.Answer.PutJson(new ArenaBattleHistoryCollection { ArenaBattleHistories = JournalOf(request.Account).Battles });
            return LogicCode.SUCCESS;
        });
        On(OpCode.ARENA_BUY_TICKET, BuyTicket);
        On(OpCode.ARENA_WATCH_ADS_TICKET, WatchForTicket);
    }

    private ArenaConfigData Config => Server.Rules(Loaders.ArenaConfig);

    private RewardArenaData Ranks => Server.Rules(Loaders.RewardArenaData);

    protected internal override void Prepare(Account account) => account.Get<PlayerArena>().Elo = Config.StartElo;

    /// <summary>
    /// A fight that was left is decided when the day and the season are known, as he looks at his points. Who was only found is still there, and
    /// so is the ticket.
    /// </summary>
    protected internal override void Start(Account account)
    {
        var journal = JournalOf(account);
        if (journal.Opponent is not null) journal.IsLeft = true;
        if (journal.Found.Count == 0) return;
        (journal.Waiting, journal.Found) = (journal.Found, []);
        Server.Treasury.Give(account, new Resource(Ticket));
    }

    protected internal override void BeginDay(Account account)
    {
        account.Get<PlayerArena>().BeginDay();
        BeginSeason(account);
    }

    /// <summary>A fight counts for the season in which it began: for who fights through midnight, that one ends with his fight.</summary>
    private void BeginSeason(Account account)
    {
        var (journal, season) = (JournalOf(account), Server.Ladder.Season.Season);
        // Before the first one the clock is wrong, and ends none.
        if (season == 0 || journal.Season == season || journal.Opponent is not null) return;
        if (journal.Season > 0) EndSeason(account, account.Get<PlayerArena>(), journal);
        journal.Season = season;
    }

    private static ArenaJournal JournalOf(Account account) => account.Get<ArenaJournal>();

    /// <summary>Who has fought is paid by his rank. Everybody falls back a little, and the shop is full again.</summary>
    private void EndSeason(Account account, PlayerArena arena, ArenaJournal journal)
    {
        arena.ShopHistory.Clear();
        var place = Server.Ladder.Leave(account, journal.Season);
        if (!journal.HasFought) return;
        var rank = Ranks.GetArenaRank(arena.Elo)!;
        var reached = rank.RewardTops[rank.RewardTops.Count > 1 ? ArenaBadges.Of(arena.Elo, place) : 0];
        var elo = Server.Rules(Loaders.ArenaEloResetConfig).Apply(Ranks, arena.Elo);
        Server.Mails.Send(account, new PlayerMail
        {
            Subject = "mail_arena", Content = "mail_arena_content", SenderName = "Eightfold", SenderType = PlayerMail.Formatted,
            ContentMetadata = [$"{arena.Elo:N0}", $"{elo:N0}"], ResourcesRewards = reached.Rewards.ConvertAll(reward => Reward.Of(reward)),
        });
        arena.Elo = elo;
        journal.HasFought = false;
        (journal.HasNews, journal.Battles) = (false, []);
    }

    /// <summary>A search costs a ticket; another one instead of whom it found costs what a change does.</summary>
    private LogicCode Find(Request request)
    {
        // Whose request it is, the session knows better.
        request.Body.GetLong();
        var (isChange, isForAdvert) = (request.Body.GetBool(), request.Body.GetBool());
        if (!Server.Rules(Loaders.FeatureRequiredConfigAsset).IsReached(FeatureType.ARENA, request.Account)) return LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;
        var (journal, arena) = (JournalOf(request.Account), request.Account.Get<PlayerArena>());
        var refusal = isChange ? PayForChange(request.Account, isForAdvert) : Pay(request.Account, Ticket);
        if (refusal != LogicCode.SUCCESS) return refusal;
        // Who looks for another fight has left the one before.
        if (journal.Opponent is { } left) Decide(request.Account, left, isWin: false);
        if (!isChange) journal.Changes = 0;
        var mercy = Math.Clamp(Math.Max(arena.LoseStreak, Config.NumberPlacementMatch - arena.Battle), 0, MostMercy);
        journal.Found = journal.Waiting.Count > 0 ? journal.Waiting : Server.Ladder.Find(request.Account, arena.Elo - Mercy * mercy, Opponents);
        journal.Waiting = [];
        request.Answer.PutJson(journal.Found);
        return LogicCode.SUCCESS;
    }

    private LogicCode PayForChange(Account account, bool isForAdvert)
    {
        var journal = JournalOf(account);
        // Whom he has fought can't be changed any more.
        if (journal.Found.Count == 0 || journal.Changes >= Config.NumberPlacementMatch) return LogicCode.INVALID_INPUT_DATA;
        if (isForAdvert) Server.Treasury.CountAdvert(account);
        else if (Pay(account, Config.ChangeOpponentCost) is var refusal and not LogicCode.SUCCESS) return refusal;
        journal.Changes++;
        return LogicCode.SUCCESS;
    }

    private LogicCode Pay(Account account, Money cost) => Server.Treasury.TryPay(account, cost) ? LogicCode.SUCCESS : LogicCode.NOT_ENOUGH_RESOURCES;

    private LogicCode Begin(Request request)
    {
        var (id, isRevenge, account, journal) = (request.Body.GetLong(), request.Body.GetBool(), request.Account, JournalOf(request.Account));
        var lost = isRevenge ? ArenaBattleHistory.ToRevenge(journal.Battles, account.Id, id) : null;
        var opponent = isRevenge ? lost?.GetOpponent(account.Id) : journal.Found.Find(found => found.PlayerId == id);
        if (opponent is null) return LogicCode.PLAYER_NOT_FOUND;
        if (isRevenge && Pay(account, Ticket) is var refusal and not LogicCode.SUCCESS) return refusal;
        lost?.IsRevenge = true;
        if (!isRevenge) journal.Found = [];
        // Whoever left a fight before its end has lost it.
        if (journal.Opponent is { } left) Decide(account, left, isWin: false);
        (journal.Opponent, journal.LostAway) = (opponent, 0);
        return LogicCode.SUCCESS;
    }

    private LogicCode End(Request request)
    {
        var (id, isWin, journal) = (request.Body.GetLong(), request.Body.GetBool(), JournalOf(request.Account));
        if (journal.Opponent is not { } opponent || opponent.PlayerId != id) return LogicCode.BATTLE_NOT_FOUND;
        var before = request.Account.Get<PlayerArena>().Elo;
        var (change, others) = Decide(request.Account, opponent, isWin);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account,
            [new Resource(TypeResources.Money, (int)MoneyType.PVPCoin, isWin ? Config.WinCoin : Config.LoseCoin)]));
        request.Answer.PutInt(before);
        request.Answer.PutInt(change);
        request.Answer.PutInt(others);
        return LogicCode.SUCCESS;
    }

    /// <summary>Who has left a fight has lost it.</summary>
    private void GiveUp(Account account)
    {
        if (JournalOf(account) is { IsLeft: true, Opponent: { } left }) Decide(account, left, isWin: false);
    }

    /// <returns>By how many points both have moved, neither of them negative.</returns>
    private (int Own, int Others) Decide(Account account, ArenaOpponentInfo opponent, bool isWin)
    {
        var (arena, journal) = (account.Get<PlayerArena>(), JournalOf(account));
        var change = ChangeOf(arena.Elo, opponent.Elo, isWin);
        // The first fights show where somebody belongs.
        if (arena.Battle < Config.NumberPlacementMatch) change *= Config.PlacementMatchEloMultiplier;
        change = Math.Min(change, isWin ? int.MaxValue : arena.Elo);
        var battle = new ArenaBattleHistory
        {
            BattleStringId = Guid.NewGuid().ToString("N"), Attacker = account.Id, Defender = opponent.PlayerId, IsAttackerWin = isWin, CreatedTime = Server.Now,
            OtherPlayerInfo = opponent, EloChange = change, AttackerElo = arena.Elo, DefenderElo = opponent.Elo,
        };
        (journal.Opponent, journal.IsLeft, journal.HasFought) = (null, false, true);
        journal.Add(battle);
        var others = opponent.PlayerId < 0 ? Server.Ladder.MoveRival(opponent.PlayerId, isWin ? -change : change)
            : Server.Accounts.Open(opponent.PlayerId) is not { } defender ? 0
            : Strike(defender, battle with { OtherPlayerInfo = Server.Ladder.CardOf(account), EloChange = ChangeOf(arena.Elo, opponent.Elo, isWin) });
        arena.Settle(isWin, change);
        Server.Ladder.Rank(account);
        Server.Count(account, QuestType.COMPLETE_PLAY_ARENA);
        Server.Count(account, isWin ? QuestType.ARENA_WIN : QuestType.ARENA_LOSE);
        BeginSeason(account);
        return (change, others);
    }

    /// <summary>
    /// An attacked player gains and loses half, since he can do nothing about it, and until he
    /// fights again no more than <see cref="MostLostAway"/>. He hears of it.
    /// </summary>
    /// <returns>That.</returns>
    private int Strike(Account defender, ArenaBattleHistory battle)
    {
        var (arena, journal) = (defender.Get<PlayerArena>(), JournalOf(defender));
        // He may have gained and lost since the attacker found him.
        battle.DefenderElo = arena.Elo;
        battle.EloChange /= 2;
        if (battle.IsAttackerWin)
        {
            battle.EloChange = Math.Min(battle.EloChange, Math.Min(arena.Elo, MostLostAway - journal.LostAway));
            journal.LostAway += battle.EloChange;
        }
        arena.Elo += battle.IsAttackerWin ? -battle.EloChange : battle.EloChange;
        journal.Add(battle);
        Server.Ladder.Rank(defender);
        journal.HasNews = true;
        if (Server.IsOnline(defender)) TellOfAttacks(defender);
        return battle.EloChange;
    }

    /// <summary>Who was away hears of them as he comes back.</summary>
    private void TellOfAttacks(Account account)
    {
        var journal = JournalOf(account);
        if (!journal.HasNews) return;
        journal.HasNews = false;
        Server.Notify(account, NotificationType.ARENA_BE_ATTACKED);
    }

    /// <summary>Made-up players attack, too, while somebody is away.</summary>
    private void BeRaided(Account account)
    {
        var (arena, journal) = (account.Get<PlayerArena>(), JournalOf(account));
        var raids = arena.Battle == 0 ? 0 : Math.Min(MostRaids, (Server.Now - journal.WatchedUntil) / SecondsBetweenRaids);
        if (raids == 0 && arena.Battle > 0) return;
        var first = Server.Now - raids * SecondsBetweenRaids;
        journal.WatchedUntil = Server.Now;
        for (var raid = 0; raid < raids; raid++)
        {
            if (Server.Ladder.Find(account, arena.Elo, 1) is not [{ PlayerId: < 0 } attacker]) continue;
            var isWin = Server.Random.NextDouble() < ChanceOf(attacker.Elo, arena.Elo);
            var change = ChangeOf(attacker.Elo, arena.Elo, isWin);
            Strike(account, new ArenaBattleHistory
            {
                BattleStringId = Guid.NewGuid().ToString("N"), Attacker = attacker.PlayerId, Defender = account.Id, IsAttackerWin = isWin,
                CreatedTime = first + raid * SecondsBetweenRaids + Server.Random.Next(SecondsBetweenRaids), OtherPlayerInfo = attacker,
                EloChange = change, AttackerElo = attacker.Elo,
            });
            Server.Ladder.MoveRival(attacker.PlayerId, (isWin ? change : -change) / 2);
        }
    }

    private static double ChanceOf(int elo, int other) => 1 / (1 + Math.Pow(10, (other - elo) / Slope));

    /// <summary>A victory over somebody better is worth more, and so is a defeat by somebody worse.</summary>
    private static int ChangeOf(int elo, int other, bool isWin) =>
        Math.Max(1, (int)Math.Round(Stake * (isWin ? 1 - ChanceOf(elo, other) : ChanceOf(elo, other))));

    private LogicCode BuyTicket(Request request)
    {
        var arena = request.Account.Get<PlayerArena>();
        if (Pay(request.Account, Config.BuyTicketCost) is var refusal and not LogicCode.SUCCESS) return refusal;
        arena.NumberTicketBuy++;
        GiveTicket(request.Account);
        return LogicCode.SUCCESS;
    }

    private LogicCode WatchForTicket(Request request)
    {
        var arena = request.Account.Get<PlayerArena>();
        if (arena.AdsDaily >= Config.DailyAds) return LogicCode.PURCHASE_PACK_SOLD_OUT;
        arena.AdsDaily++;
        Server.Treasury.CountAdvert(request.Account);
        GiveTicket(request.Account);
        return LogicCode.SUCCESS;
    }

    private void GiveTicket(Account account) => Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)MoneyType.PVPTicket, 1));
}
