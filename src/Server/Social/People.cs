namespace Eightfold.Server;

/// <summary>Whom a player can meet: the others, and those who belong to the game and fight in the arena like everybody.</summary>
internal sealed class People(GameServer server)
{
    private const int MostFound = 20;

    /// <summary>So long a made-up player stays when he comes.</summary>
    private const int SecondsOfVisit = 25 * 60;

    /// <summary>Levels between two who have something to say to each other.</summary>
    private const int Near = 6;

    public IReadOnlyList<ArenaOpponentInfo> MadeUp => server.Ladder.People;

    /// <summary>Null when there is nobody of that id.</summary>
    public CompactPlayerInfo? Find(long id)
    {
        if (id < 0) return MadeUp.FirstOrDefault(person => person.PlayerId == id);
        return id > 0 && server.Accounts.Open(id) is { } account ? server.Ladder.CardOf(account) : null;
    }

    /// <inheritdoc cref="Find"/>
    public PlayerFriend? FriendOf(long id) => Find(id) is { } card ? FriendOf(card) : null;

    public PlayerFriend FriendOf(CompactPlayerInfo card) => new()
    {
        FriendId = card.PlayerId, FriendName = card.PlayerName, Avatar = card.PlayerAvatar, Level = card.PlayerLevel, LastTimeLogin = LastSeen(card.PlayerId),
    };

    public long LastSeen(long id)
    {
        if (id > 0) return server.Accounts.Open(id) is { } account ? server.IsOnline(account) ? server.Now : account.Info.LastLoginTime : 0;
        // Some look in every two hours, others twice a day.
        var pause = (2 + -id % 11) * 3600;
        var sinceHeCame = (server.Now + -id * 977) % pause;
        return Math.Max(server.Now - Math.Max(0, sinceHeCame - SecondsOfVisit), server.Feature<FriendFeature>().Visits.GetValueOrDefault(id));
    }

    /// <summary>Whose name begins like this.</summary>
    public IEnumerable<long> Named(string name) => server.Feature<AccountFeature>().Named(name, MostFound)
        .Concat(MadeUp.Where(person => person.PlayerName.StartsWith(name, StringComparison.CurrentCultureIgnoreCase))
            .Select(person => person.PlayerId)).Take(MostFound);

    /// <summary>Real players first: those who are here or came last. Then some of about the same level.</summary>
    public IEnumerable<long> Fitting(Account account)
    {
        var level = account.Info.Level;
        var near = MadeUp.Where(person => Math.Abs(person.PlayerLevel - level) <= Near).Select(person => person.PlayerId).ToArray();
        if (near.Length < MostFound)
            near = [.. MadeUp.OrderBy(person => Math.Abs(person.PlayerLevel - level)).Take(MostFound).Select(person => person.PlayerId)];
        server.Random.Shuffle(near);
        return server.Accounts.Store.Newest(2 * MostFound).OrderByDescending(LastSeen).Concat(near);
    }
}
