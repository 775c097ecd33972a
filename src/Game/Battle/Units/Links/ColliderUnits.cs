namespace Eightfold;

public static class ColliderUnits
{
    /// <summary>The unit that a collider is part of: every one that can be hit says whose it is. Cheap enough for each contact.</summary>
    [return: AliveOrNull]
    public static BaseCharacterController? Unit(this Collider collider) =>
        collider.Object.Get<Trigger2DBridge>() is { } bridge ? bridge.CharacterController.OrNull() : null;

    public static bool Is(this Collider collider, Tags tag) => collider.Object.Tag == tag.FastToString();
}
