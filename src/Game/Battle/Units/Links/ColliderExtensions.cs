namespace Eightfold;

public static class ColliderExtensions
{
    /// <summary>Returns the unit that a collider belongs to, or null. Fast enough to be called for each contact.</summary>
    [return: AliveOrNull]
    public static BaseCharacterController? Unit(this Collider collider) =>
        collider.Object.Get<TriggerReporter>() is { } reporter ? reporter.Unit.OrNull() : null;

    public static bool HasTag(this Collider collider, Tags tag) => collider.Object.Tag == tag.GetName();
}
