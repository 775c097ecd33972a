namespace Eightfold.Server;

/// <summary>
/// Keeps friends. Nobody else may be on this server: a few made-up players are friends from the first day on, send a
/// point every day, and two more ask.
/// </summary>
public sealed class FriendFeature : Feature
{
    private const int Friends = 4;
    private const int Requests = 2;
    private const int LongestAway = 3 * TimeHelper.SecondsInDay;

    public FriendFeature() => Sends<PlayerFriendBox>(PlayerDataType.FRIEND);

    protected internal override void Prepare(Account account)
    {
        var box = account.Get<PlayerFriendBox>();
        for (var i = 0; i < Friends; i++) Add(box.Friends);
        for (var i = 0; i < Requests; i++) Add(box.RequestMap);

        void Add(Dictionary<long, PlayerFriend> players)
        {
            var id = -1L - box.Friends.Count - box.RequestMap.Count;
            players[id] = new PlayerFriend { FriendId = id, FriendName = Server.Rules(Loaders.NameCollection).GetRandomName(Server.Random), Avatar = Server.Random.Next(Rivals.Avatars) };
        }
    }

    protected internal override void BeginDay(Account account)
    {
        var box = account.Get<PlayerFriendBox>();
        box.SentPointList.Clear();
        foreach (var friend in box.Friends.Values.Concat(box.RequestMap.Values).Where(friend => friend.FriendId < 0))
        {
            friend.Level = Math.Max(1, account.Info.Level + Server.Random.Next(-2, 4));
            friend.LastTimeLogin = Server.Now - Server.Random.Next(LongestAway);
        }
        foreach (var id in box.Friends.Keys) box.ClaimStates[id] = FriendPointClaimState.AvailableToClaim;
    }
}
