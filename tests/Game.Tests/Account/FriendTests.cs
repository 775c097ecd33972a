/*
 * Checks how a friend's last login, measured against the server time, turns into an online state
 * and a text. Both tests set the server time first, as the results depend on it.
 */
namespace Eightfold.Tests;

public class FriendTests
{
    /// <summary>A login time in the future, due to a server clock that is ahead, counts as now.</summary>
    [Theory]
    [InlineData(-500, true, "0 min ago")]
    [InlineData(3599, false, "59 min ago")]
    [InlineData(3600, false, "1 h ago")]
    [InlineData(86400 * 3, false, "3 d ago")]
    public void FriendShowsTimeSinceLogin(long seconds, bool isOnline, string expectedText)
    {
        using var world = new GameWorld();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        GameManager.SetServerTime(2_000_000_000);
        // A negative number puts the login into the future. Units are rounded down: 3599 seconds
        // are 59 minutes.
        var friend = new PlayerFriend { LastLoginTime = 2_000_000_000 - seconds };
        Assert.Equal((isOnline, expectedText), (friend.IsOnline(), friend.FormatLastActivity()));
    }

    [Fact]
    public void FriendGoesOfflineWhilePlayerIsOnline()
    {
        using var world = new GameWorld();
        GameManager.SetServerTime(2_000_000_000);
        var friend = new PlayerFriend { LastLoginTime = 2_000_000_000 };
        Assert.True(friend.IsOnline());
        // 181 seconds at 60 frames each. Nothing is received meanwhile, so the stepped time alone
        // must end the online state.
        world.Step(181 * 60);
        Assert.False(friend.IsOnline());
    }
}
