namespace Eightfold.Engine;

/// <summary>Sign-in with accounts of other providers.</summary>
public interface ISignIn
{
    /// <summary>Whether the service is available.</summary>
    bool IsReady { get; }

    /// <summary>Signs the player in, also if an account is signed in already.</summary>
    /// <param name="failed">Called with the provider's error message, or an empty text if the player has cancelled.</param>
    void SignIn(string provider, Action<SignedInUser> done, Action<string> failed);

    /// <summary>Signs in with the account of the device's owner. <paramref name="done"/> gets null on devices without one.</summary>
    void SignInByDevice(Action<SignedInUser?> done);

    void SignOut(string provider);

    /// <summary>Posts a score to a leaderboard of the provider, where friends can see it.</summary>
    void PostScore(string provider, string leaderboard, long score);

    /// <param name="leaderboard">Empty for the list of all leaderboards.</param>
    void ShowLeaderboard(string provider, string leaderboard);

    void ShowAchievements(string provider);

    /// <param name="progress">In per cent.</param>
    void ReportProgress(string provider, string achievement, double progress);
}

/// <param name="Token">Token that the server verifies with the provider. Never log it.</param>
public sealed record SignedInUser(string Provider, string Id, string Name, string Token);
