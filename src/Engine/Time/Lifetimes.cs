namespace Eightfold.Engine;

/// <summary>Ties subscriptions and listeners to the life of a component.</summary>
public static class Lifetimes
{
    /// <summary>Disposes the subscription when the component is destroyed, not when it's deactivated.</summary>
    public static T AddTo<T>(this T subscription, SceneComponent owner) where T : IDisposable
    {
        owner.Lifetime.Add(subscription);
        return subscription;
    }

    /// <summary>
    /// Disposes the subscription when the component is deactivated, or at once if it's inactive: for subscriptions made
    /// in <see cref="SceneComponent.OnActivated"/>.
    /// </summary>
    public static void UntilDeactivated(this IDisposable subscription, SceneComponent owner)
    {
        if (owner.IsActive) (owner.ActiveSubscriptions ??= new()).Add(subscription);
        else subscription.Dispose();
    }
}
