namespace Eightfold.Tests;

public class FriendTests
{
    /// <summary>Whoever came after the server last told its time is here now, not in the future.</summary>
    [Theory]
    [InlineData(-500, true, "0 min ago")]
    [InlineData(3599, false, "59 min ago")]
    [InlineData(3600, false, "1 h ago")]
    [InlineData(86400 * 3, false, "3 d ago")]
    public void FriendsWereThereAWhileAgo(long seconds, bool isOnline, string ago)
    {
        using var world = new GameWorld();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        GameManager.SetServerTime(2_000_000_000);
        var friend = new PlayerFriend { LastTimeLogin = 2_000_000_000 - seconds };
        Assert.Equal((isOnline, ago), (friend.IsOnline(), friend.GetLastTimeLoginString()));
    }
}
