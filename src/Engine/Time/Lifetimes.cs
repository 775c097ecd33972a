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

    /// <summary>Ends it when the component is switched off, or at once if it is: for what <see cref="SceneComponent.OnActivated"/> begins.</summary>
    public static void UntilDeactivated(this IDisposable subscription, SceneComponent owner)
    {
        if (owner.IsActive) (owner.Activity ??= new()).Add(subscription);
        else subscription.Dispose();
    }
}
