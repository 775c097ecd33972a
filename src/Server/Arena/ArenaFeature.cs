namespace Eightfold.Server;

/// <summary>The arena: matchmaking, Elo ratings, season rewards and tickets.</summary>
public sealed class ArenaFeature : Feature
{
    private const int OpponentCount = 3;

    private static readonly Money Ticket = new(MoneyType.PVPTicket, 1);

    /// <summary>K-factor of the Elo rating. Between equal players, the winner gains half of it.</summary>
    private const int KFactor = 40;

    /// <summary>Elo difference at which the stronger player wins ten times as often as the other.</summary>
    private const double EloScale = 400;

    /// <summary>Elo by which the next opponents are weaker, for each defeat in a row or each remaining placement match.</summary>
    private const int EloHandicap = 25;

    private const int MaxHandicapCount = 4;

    /// <summary>Interval in which one bot attacks an absent player.</summary>
    private const int BotAttackIntervalSeconds = 5 * 3600;

    private const int MaxBotAttacks = 3;

    private const int MaxEloLostWhileAway = 150;

    public ArenaFeature()
    {
        RegisterPart(PlayerDataType.ARENA, request =>
        {
            ForfeitInterruptedFight(request.Account);
            SimulateBotAttacks(request.Account);
            NotifyOfAttacks(request.Account);
            request.Answer.PutJson(request.Account.Get<PlayerArena>());
        });
        On(OpCode.ARENA_OPPONENT_FIND, FindOpponents);
        On(OpCode.ARENA_OPPONENT_CHANGE, request =>
        {
            var (result, found) = (PayForChange(request.Account, request.Body.GetBool()), JournalOf(request.Account).FoundOpponents);
            if (result == LogicCode.SUCCESS && found.Count > 1) found.RemoveAt(0);
            return result;
        });
        On(OpCode.ARENA_PLAY, BeginFight);
        On(OpCode.ARENA_COMPLETE, EndFight);
        On(OpCode.HISTORY_LIST_GET, request =>
        {
            request.Answer.PutJson(new ArenaBattleRecords { Battles = JournalOf(request.Account).Battles });
            return LogicCode.SUCCESS;
        });
        On(OpCode.ARENA_BUY_TICKET, BuyTicket);
        On(OpCode.ARENA_WATCH_ADS_TICKET, WatchAdForTicket);
    }

    private ArenaConfigData Config => Server.GetTable(AssetPaths.ArenaConfig);

    private ArenaRanks Ranks => Server.GetTable(AssetPaths.ArenaRanks);

    protected internal override void InitializeAccount(Account account) => account.Get<PlayerArena>().Elo = Config.StartElo;

    /// <summary>
    /// Marks an interrupted fight. It is forfeited when the player opens the arena, since the current day and season
    /// are only known then. Opponents who were found but not fought are kept for the next search, and the ticket is
    /// refunded.
    /// </summary>
    protected internal override void OnGameStarted(Account account)
    {
        var journal = JournalOf(account);
        if (journal.CurrentOpponent is not null) journal.IsInterrupted = true;
        if (journal.FoundOpponents.Count == 0) return;
        (journal.SavedOpponents, journal.FoundOpponents) = (journal.FoundOpponents, []);
        Server.Treasury.Give(account, new Resource(Ticket));
    }

    protected internal override void BeginDay(Account account)
    {
        account.Get<PlayerArena>().BeginDay();
        BeginSeason(account);
    }

    /// <summary>Begins a new season for the account, unless a fight is still running: a fight counts for the season in which it began.</summary>
    private void BeginSeason(Account account)
    {
        var (journal, season) = (JournalOf(account), Server.ArenaLeaderboard.CurrentSeason.Season);
        // Season 0 means that the clock is wrong, so no season ends.
        if (season == 0 || journal.Season == season || journal.CurrentOpponent is not null) return;
        if (journal.Season > 0) EndSeason(account, account.Get<PlayerArena>(), journal);
        journal.Season = season;
    }

    private static ArenaJournal JournalOf(Account account) => account.Get<ArenaJournal>();

    /// <summary>Resets the shop. If the player has fought, mails the reward of the rank, and lowers the Elo for the next season.</summary>
    private void EndSeason(Account account, PlayerArena arena, ArenaJournal journal)
    {
        arena.PurchaseCounts.Clear();
        var position = Server.ArenaLeaderboard.CloseSeason(account, journal.Season);
        if (!journal.HasAttacked) return;
        var rank = Ranks.GetArenaRank(arena.Elo)!;
        var rewardTier = rank.RewardTiers[rank.RewardTiers.Count > 1 ? ArenaBadges.GetBadge(arena.Elo, position) : 0];
        var elo = Server.GetTable(AssetPaths.ArenaEloResets).LimitElo(Ranks, arena.Elo);
        Server.Mails.Send(account, new PlayerMail
        {
            SubjectKey = "mail_arena", ContentKey = "mail_arena_content", SenderName = "Eightfold", SenderType = PlayerMail.FormattedSenderType,
            ContentArguments = [$"{arena.Elo}", $"{elo}"], ResourceRewards = rewardTier.Rewards.ConvertAll(reward => MailAttachment.Of(reward)),
        });
        arena.Elo = elo;
        journal.HasAttacked = false;
        (journal.HasNewAttacks, journal.Battles) = (false, []);
    }

    /// <summary>Finds opponents. A search costs a ticket. Replacing the opponents found costs currency or an ad.</summary>
    private LogicCode FindOpponents(Request request)
    {
        // Skips the player's id: the session knows it.
        request.Body.GetLong();
        var (isChange, isPaidByAd) = (request.Body.GetBool(), request.Body.GetBool());
        if (!Server.GetTable(AssetPaths.FeatureRequirements).IsUnlocked(FeatureType.ARENA, request.Account)) return LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;
        var (journal, arena) = (JournalOf(request.Account), request.Account.Get<PlayerArena>());
        var code = isChange ? PayForChange(request.Account, isPaidByAd) : Pay(request.Account, Ticket);
        if (code != LogicCode.SUCCESS) return code;
        // A new search forfeits an unfinished fight.
        if (journal.CurrentOpponent is { } unfinishedOpponent) ApplyResult(request.Account, unfinishedOpponent, isWin: false);
        if (!isChange) journal.OpponentChangeCount = 0;
        var handicapCount = Math.Clamp(Math.Max(arena.LoseStreak, Config.PlacementMatchCount - arena.BattleCount), 0, MaxHandicapCount);
        journal.FoundOpponents = journal.SavedOpponents.Count > 0 ? journal.SavedOpponents
            : Server.ArenaLeaderboard.FindOpponents(request.Account, arena.Elo - EloHandicap * handicapCount, OpponentCount);
        journal.SavedOpponents = [];
        request.Answer.PutJson(journal.FoundOpponents);
        return LogicCode.SUCCESS;
    }

    private LogicCode PayForChange(Account account, bool isPaidByAd)
    {
        var journal = JournalOf(account);
        // Once a fight has begun, the opponent can't be changed.
        if (journal.FoundOpponents.Count == 0 || journal.OpponentChangeCount >= Config.PlacementMatchCount) return LogicCode.INVALID_INPUT_DATA;
        if (isPaidByAd) Server.Treasury.CountAd(account);
        else if (Pay(account, Config.ChangeOpponentCost) is var code and not LogicCode.SUCCESS) return code;
        journal.OpponentChangeCount++;
        return LogicCode.SUCCESS;
    }

    private LogicCode Pay(Account account, Money cost) => Server.Treasury.TryPay(account, cost) ? LogicCode.SUCCESS : LogicCode.NOT_ENOUGH_RESOURCES;

    private LogicCode BeginFight(Request request)
    {
        var (id, isRevenge, account, journal) = (request.Body.GetLong(), request.Body.GetBool(), request.Account, JournalOf(request.Account));
        var lostBattle = isRevenge ? ArenaBattleRecord.FindBattleToAvenge(journal.Battles, account.Id, id) : null;
        var opponent = isRevenge ? lostBattle?.GetOpponent(account.Id) : journal.FoundOpponents.Find(found => found.PlayerId == id);
        if (opponent is null) return LogicCode.PLAYER_NOT_FOUND;
        if (isRevenge && Pay(account, Ticket) is var code and not LogicCode.SUCCESS) return code;
        lostBattle?.IsAvenged = true;
        if (!isRevenge) journal.FoundOpponents = [];
        // An unfinished fight counts as lost.
        if (journal.CurrentOpponent is { } unfinishedOpponent) ApplyResult(account, unfinishedOpponent, isWin: false);
        (journal.CurrentOpponent, journal.EloLostWhileAway) = (opponent, 0);
        return LogicCode.SUCCESS;
    }

    private LogicCode EndFight(Request request)
    {
        var (id, isWin, journal) = (request.Body.GetLong(), request.Body.GetBool(), JournalOf(request.Account));
        if (journal.CurrentOpponent is not { } opponent || opponent.PlayerId != id) return LogicCode.BATTLE_NOT_FOUND;
        var previousElo = request.Account.Get<PlayerArena>().Elo;
        var (change, opponentChange) = ApplyResult(request.Account, opponent, isWin);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account,
            [new Resource(ResourceType.Money, (int)MoneyType.PVPCoin, isWin ? Config.VictoryCoins : Config.DefeatCoins)]));
        request.Answer.PutInt(previousElo);
        request.Answer.PutInt(change);
        request.Answer.PutInt(opponentChange);
        return LogicCode.SUCCESS;
    }

    /// <summary>Counts an interrupted fight as lost.</summary>
    private void ForfeitInterruptedFight(Account account)
    {
        if (JournalOf(account) is { IsInterrupted: true, CurrentOpponent: { } unfinishedOpponent }) ApplyResult(account, unfinishedOpponent, isWin: false);
    }

    /// <returns>Absolute Elo changes of both players.</returns>
    private (int Own, int Opponent) ApplyResult(Account account, ArenaOpponentInfo opponent, bool isWin)
    {
        var (arena, journal) = (account.Get<PlayerArena>(), JournalOf(account));
        var change = GetEloChange(arena.Elo, opponent.Elo, isWin);
        // Placement matches count more.
        if (arena.BattleCount < Config.PlacementMatchCount) change *= Config.PlacementMatchEloMultiplier;
        change = Math.Min(change, isWin ? int.MaxValue : arena.Elo);
        var battle = new ArenaBattleRecord
        {
            Id = Guid.NewGuid().ToString("N"), AttackerId = account.Id, DefenderId = opponent.PlayerId, HasAttackerWon = isWin, CreatedTime = Server.Now,
            OtherPlayerInfo = opponent, EloChange = change, AttackerElo = arena.Elo, DefenderElo = opponent.Elo,
        };
        (journal.CurrentOpponent, journal.IsInterrupted, journal.HasAttacked) = (null, false, true);
        journal.Add(battle);
        var opponentChange = opponent.PlayerId < 0 ? Server.ArenaLeaderboard.ChangeBotElo(opponent.PlayerId, isWin ? -change : change)
            : Server.Accounts.Open(opponent.PlayerId) is not { } defender ? 0
            : ApplyAttack(defender,
                battle with { OtherPlayerInfo = Server.ArenaLeaderboard.GetOpponentInfo(account), EloChange = GetEloChange(arena.Elo, opponent.Elo, isWin) });
        arena.RecordResult(isWin, change);
        Server.ArenaLeaderboard.UpdateScore(account);
        Server.CountAction(account, QuestType.COMPLETE_PLAY_ARENA);
        Server.CountAction(account, isWin ? QuestType.ARENA_WIN : QuestType.ARENA_LOSE);
        BeginSeason(account);
        return (change, opponentChange);
    }

    /// <summary>
    /// Applies an attack to the defender, and notifies that player. Defenders gain and lose only half the Elo, since
    /// they can't influence the fight. Until their own next fight, they lose at most <see cref="MaxEloLostWhileAway"/>.
    /// </summary>
    /// <returns>Absolute Elo change of the defender.</returns>
    private int ApplyAttack(Account defender, ArenaBattleRecord battle)
    {
        var (arena, journal) = (defender.Get<PlayerArena>(), JournalOf(defender));
        // The defender's Elo may have changed since the search.
        battle.DefenderElo = arena.Elo;
        battle.EloChange /= 2;
        if (battle.HasAttackerWon)
        {
            battle.EloChange = Math.Min(battle.EloChange, Math.Min(arena.Elo, MaxEloLostWhileAway - journal.EloLostWhileAway));
            journal.EloLostWhileAway += battle.EloChange;
        }
        arena.Elo += battle.HasAttackerWon ? -battle.EloChange : battle.EloChange;
        if (Server.Feature<QuestFeature>().CompleteArenaAchievements(defender)) Server.Notify(defender, NotificationType.ACHIEVEMENT_COMPLETE);
        journal.Add(battle);
        Server.ArenaLeaderboard.UpdateScore(defender);
        journal.HasNewAttacks = true;
        if (Server.IsOnline(defender)) NotifyOfAttacks(defender);
        return battle.EloChange;
    }

    /// <summary>Notifies the player of new attacks. An absent player is notified on opening the arena.</summary>
    private void NotifyOfAttacks(Account account)
    {
        var journal = JournalOf(account);
        if (!journal.HasNewAttacks) return;
        journal.HasNewAttacks = false;
        Server.Notify(account, NotificationType.ARENA_BE_ATTACKED);
    }

    /// <summary>Simulates attacks by bots while the player was away.</summary>
    private void SimulateBotAttacks(Account account)
    {
        var (arena, journal) = (account.Get<PlayerArena>(), JournalOf(account));
        var attackCount = arena.BattleCount == 0 ? 0 : Math.Min(MaxBotAttacks, (Server.Now - journal.BotAttacksSimulatedUntil) / BotAttackIntervalSeconds);
        if (attackCount == 0 && arena.BattleCount > 0) return;
        var firstAttackTime = Server.Now - attackCount * BotAttackIntervalSeconds;
        journal.BotAttacksSimulatedUntil = Server.Now;
        for (var index = 0; index < attackCount; index++)
        {
            var attacker = Server.ArenaLeaderboard.FindOpponents(account, arena.Elo, 1, isBotRequired: true)[0];
            var isWin = Server.Random.NextDouble() < GetWinProbability(attacker.Elo, arena.Elo);
            var change = GetEloChange(attacker.Elo, arena.Elo, isWin);
            ApplyAttack(account, new ArenaBattleRecord
            {
                Id = Guid.NewGuid().ToString("N"), AttackerId = attacker.PlayerId, DefenderId = account.Id, HasAttackerWon = isWin,
                CreatedTime = firstAttackTime + index * BotAttackIntervalSeconds + Server.Random.Next(BotAttackIntervalSeconds), OtherPlayerInfo = attacker,
                EloChange = change, AttackerElo = attacker.Elo,
            });
            Server.ArenaLeaderboard.ChangeBotElo(attacker.PlayerId, (isWin ? change : -change) / 2);
        }
    }

    private static double GetWinProbability(int elo, int opponentElo) => 1 / (1 + Math.Pow(10, (opponentElo - elo) / EloScale));

    /// <summary>Returns the absolute Elo change. A victory over a stronger player is worth more, and a defeat by a weaker one costs more.</summary>
    private static int GetEloChange(int elo, int opponentElo, bool isWin) =>
        Math.Max(1, (int)Math.Round(KFactor * (isWin ? 1 - GetWinProbability(elo, opponentElo) : GetWinProbability(elo, opponentElo))));

    private LogicCode BuyTicket(Request request)
    {
        var arena = request.Account.Get<PlayerArena>();
        if (Pay(request.Account, Config.BuyTicketCost) is var code and not LogicCode.SUCCESS) return code;
        arena.TicketsBoughtToday++;
        GiveTicket(request.Account);
        return LogicCode.SUCCESS;
    }

    private LogicCode WatchAdForTicket(Request request)
    {
        var arena = request.Account.Get<PlayerArena>();
        if (arena.AdTicketsToday >= Config.MaxDailyAds) return LogicCode.PURCHASE_PACK_SOLD_OUT;
        arena.AdTicketsToday++;
        Server.Treasury.CountAd(request.Account);
        GiveTicket(request.Account);
        return LogicCode.SUCCESS;
    }

    private void GiveTicket(Account account) => Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.PVPTicket, 1));
}
