namespace Eightfold.Engine;

/// <summary>Ties subscriptions and listeners to the life of a component.</summary>
public static class Lifetimes
{
    /// <summary>Ends it when the component is destroyed, not when it is switched off.</summary>
    public static T AddTo<T>(this T subscription, SceneComponent owner) where T : IDisposable
    {
        owner.Lifetime.Add(subscription);
        return subscription;
    }
}
