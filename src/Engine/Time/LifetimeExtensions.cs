namespace Eightfold.Engine;

/// <summary>Ends subscriptions and listeners together with a component.</summary>
public static class LifetimeExtensions
{
    /// <summary>Disposes the subscription when the component is destroyed, not when it's deactivated.</summary>
    public static T AddTo<T>(this T subscription, SceneComponent owner) where T : IDisposable
    {
        owner.Lifetime.Add(subscription);
        return subscription;
    }

    /// <summary>
    /// Disposes the subscription when the component is deactivated, or immediately if it's inactive. For subscriptions
    /// made in <see cref="SceneComponent.OnActivated"/>.
    /// </summary>
    public static void UntilDeactivated(this IDisposable subscription, SceneComponent owner)
    {
        if (owner.IsActive) (owner.ActiveSubscriptions ??= new()).Add(subscription);
        else subscription.Dispose();
    }
}
