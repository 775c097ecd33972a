namespace Eightfold;

/// <summary>Sign-in with the platform's account service, which identifies the player on any device.</summary>
public sealed class SocialManager : PersistentSingleton<SocialManager>
{
    /// <summary>Authentication provider of this platform, as used in messages to the server.</summary>
    public static AuthProvider Provider => GameApp.GetDeviceOs() switch
    {
        DeviceOS.ANDROID => AuthProvider.GOOGLE_PLAY_GAME,
        DeviceOS.IOS => AuthProvider.APPLE,
        _ => AuthProvider.FACEBOOK,
    };

    /// <summary>Whether the player has signed in with an account of the platform. Otherwise, the player is a guest.</summary>
    public bool IsSignedIn => PlayerLocalData.Instance.AuthProvider != AuthProvider.DEVICE_INFO;

    /// <param name="onSuccess">Receives the player's id at the provider.</param>
    /// <param name="onError">Receives the localized error message.</param>
    public void SignIn(Action<string> onSuccess, Action<string> onError)
    {
        var service = World.Device.Services.SignIn;
        if (!service.IsReady) onError(TextKeys.CAN_NOT_INIT_FACEBOOK.Localize());
        else service.SignIn(Provider.ToString(), user => onSuccess(user.Id), reason => onError(reason.Length > 0 ? reason : TextKeys.CANCEL_LOGIN.Localize()));
    }

    public void SignOut()
    {
        if (IsSignedIn) World.Device.Services.SignIn.SignOut(PlayerLocalData.Instance.AuthProvider.ToString());
    }

    /// <summary>Posts a score to a leaderboard if the player is signed in.</summary>
    public void PostScore(string leaderboardId, long score) => CallIfSignedIn((service, provider) => service.PostScore(provider, leaderboardId, score));

    /// <param name="leaderboardId">One of the ids in <see cref="LeaderboardIdManager"/>. If empty, all leaderboards are shown.</param>
    public void ShowLeaderboard(string leaderboardId = "") => CallIfSignedIn((service, provider) => service.ShowLeaderboard(provider, leaderboardId));

    public void ShowAchievement() => CallIfSignedIn(static (service, provider) => service.ShowAchievements(provider));

    /// <param name="progress">Progress in per cent.</param>
    public void ReportProgress(string achievementId, double progress) =>
        CallIfSignedIn((service, provider) => service.ReportProgress(provider, achievementId, progress));

    private void CallIfSignedIn(Action<ISignIn, string> call)
    {
        if (IsSignedIn) call(World.Device.Services.SignIn, PlayerLocalData.Instance.AuthProvider.ToString());
    }
}
