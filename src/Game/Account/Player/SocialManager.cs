namespace Eightfold;

/// <summary>The account service of this kind of device: it proves who the player is, wherever he plays.</summary>
public sealed class SocialManager : SingletonMonoDontDestroy<SocialManager>
{
    /// <summary>As the server knows it.</summary>
    public static AuthProvider Provider => GameApp.GetDeviceOs() switch
    {
        DeviceOS.ANDROID => AuthProvider.GOOGLE_PLAY_GAME,
        DeviceOS.IOS => AuthProvider.APPLE,
        _ => AuthProvider.FACEBOOK,
    };

    /// <summary>The player of this device is known by such an account.</summary>
    public bool IsLogin => PlayerLocalData.Instance.AuthProvider != AuthProvider.DEVICE_INFO;

    /// <param name="done">Gets the player's id there.</param>
    /// <param name="refused">Gets the reason, to be shown.</param>
    public void Login(Action<string> done, Action<string> refused)
    {
        var service = World.Device.Services.SignIn;
        if (!service.IsReady) refused(Keys.CAN_NOT_INIT_FACEBOOK.Localize());
        else service.SignIn(Provider.ToString(), user => done(user.Id), reason => refused(reason.Length > 0 ? reason : Keys.CANCEL_LOGIN.Localize()));
    }

    public void Logout()
    {
        if (IsLogin) World.Device.Services.SignIn.SignOut(PlayerLocalData.Instance.AuthProvider.ToString());
    }

    /// <summary>A new record, for who plays with such an account.</summary>
    public void PostScore(string leaderboardId, long score) => Tell((service, provider) => service.PostScore(provider, leaderboardId, score));

    /// <param name="leaderboardId">One of <see cref="LeaderboardIdManager"/>; without it all are shown.</param>
    public void ShowLeaderboard(string leaderboardId = "") => Tell((service, provider) => service.ShowLeaderboard(provider, leaderboardId));

    public void ShowAchievement() => Tell(static (service, provider) => service.ShowAchievements(provider));

    /// <param name="progress">In per cent.</param>
    public void ReportProgress(string achievementId, double progress) =>
        Tell((service, provider) => service.ReportProgress(provider, achievementId, progress));

    private void Tell(Action<ISignIn, string> what)
    {
        if (IsLogin) what(World.Device.Services.SignIn, PlayerLocalData.Instance.AuthProvider.ToString());
    }
}
