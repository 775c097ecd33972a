namespace Eightfold.Engine;

/// <summary>Accounts of others that prove who the player is.</summary>
public interface ISignIn
{
    /// <summary><paramref name="done"/> gets null when the player or the provider refuses.</summary>
    void SignIn(string provider, Action<SignedInUser?> done);

    /// <summary>Some devices sign their owner in by themselves; on others <paramref name="done"/> gets null.</summary>
    void SignInByDevice(Action<SignedInUser?> done);

    void SignOut(string provider);
}

/// <param name="Token">What the server checks with the provider. Never logged.</param>
public sealed record SignedInUser(string Provider, string Id, string Name, string Token);
