namespace Eightfold.Engine;

/// <summary>Accounts of others that prove who the player is.</summary>
public interface ISignIn
{
    /// <summary>The service answers.</summary>
    bool IsReady { get; }

    /// <summary>Asks who plays, also when somebody is signed in already.</summary>
    /// <param name="refused">Gets the reason in the provider's words, or an empty one when the player changed his mind.</param>
    void SignIn(string provider, Action<SignedInUser> done, Action<string> refused);

    /// <summary>Some devices sign their owner in by themselves; on others <paramref name="done"/> gets null.</summary>
    void SignInByDevice(Action<SignedInUser?> done);

    void SignOut(string provider);

    /// <summary>Such accounts show their friends what a player has reached.</summary>
    void PostScore(string provider, string leaderboard, long score);

    /// <param name="leaderboard">An empty one shows the list of all.</param>
    void ShowLeaderboard(string provider, string leaderboard);

    void ShowAchievements(string provider);

    /// <param name="progress">In per cent.</param>
    void ReportProgress(string provider, string achievement, double progress);
}

/// <param name="Token">What the server checks with the provider. Never logged.</param>
public sealed record SignedInUser(string Provider, string Id, string Name, string Token);
