namespace Eightfold.Server;

/// <summary>Finds the players that others can interact with: accounts, and the bots of the arena.</summary>
internal sealed class PlayerDirectory(GameServer server)
{
    private const int MaxResults = 20;

    /// <summary>Time for which a bot stays online.</summary>
    private const int BotOnlineSeconds = 25 * 60;

    /// <summary>Maximum level difference of recommended bots.</summary>
    private const int MaxLevelDifference = 6;

    public IReadOnlyList<ArenaOpponentInfo> Bots => server.ArenaLeaderboard.Bots;

    /// <summary>Returns a player or bot by id; null if there is none.</summary>
    public CompactPlayerInfo? Find(long id)
    {
        if (id < 0) return Bots.FirstOrDefault(bot => bot.PlayerId == id);
        return id > 0 && server.Accounts.Open(id) is { } account ? server.ArenaLeaderboard.GetOpponentInfo(account) : null;
    }

    /// <inheritdoc cref="Find"/>
    public PlayerFriend? CreateFriendEntry(long id) => Find(id) is { } player ? CreateFriendEntry(player) : null;

    public PlayerFriend CreateFriendEntry(CompactPlayerInfo player) => new()
    {
        FriendId = player.PlayerId, FriendName = player.PlayerName, AvatarId = player.AvatarId, Level = player.PlayerLevel,
        LastLoginTime = GetLastOnlineTime(player.PlayerId),
    };

    public long GetLastOnlineTime(long id)
    {
        if (id > 0) return server.Accounts.Open(id) is { } account ? server.IsOnline(account) ? server.Now : account.Info.LastLoginTime : 0;
        // Bots come online every 2 to 12 hours, depending on their id.
        var interval = (2 + -id % 11) * 3600;
        var secondsSinceVisit = (server.Now + -id * 977) % interval;
        return Math.Max(server.Now - Math.Max(0, secondsSinceVisit - BotOnlineSeconds), server.Feature<FriendFeature>().BotOnlineTimes.GetValueOrDefault(id));
    }

    /// <summary>Finds players and bots by the beginning of their name.</summary>
    public IEnumerable<long> FindByName(string name) => server.Feature<AccountFeature>().FindByName(name, MaxResults)
        .Concat(Bots.Where(bot => bot.PlayerName.StartsWith(name, StringComparison.OrdinalIgnoreCase))
            .Select(bot => bot.PlayerId)).Take(MaxResults);

    /// <summary>
    /// Recommends friends: first the players with the newest accounts, most recently online first, then bots of about the
    /// same level.
    /// </summary>
    public IEnumerable<long> Recommend(Account account)
    {
        var level = account.Info.Level;
        var bots = Bots.Where(bot => Math.Abs(bot.PlayerLevel - level) <= MaxLevelDifference).Select(bot => bot.PlayerId).ToArray();
        if (bots.Length < MaxResults)
            bots = [.. Bots.OrderBy(bot => Math.Abs(bot.PlayerLevel - level)).Take(MaxResults).Select(bot => bot.PlayerId)];
        server.Random.Shuffle(bots);
        return server.Accounts.Store.GetNewest(2 * MaxResults).OrderByDescending(GetLastOnlineTime).Concat(bots);
    }
}
