namespace Eightfold;

/// <summary>
/// Status flags of a unit, such as stunned or invulnerable. Several owners can request the same flag. It stays set
/// until the last of them releases it.
/// </summary>
public sealed class UnitStatuses
{
    private readonly List<StatusRequest> _requests = [];

    /// <summary>
    /// Adds or replaces the request of an owner. If the owner is a scene object or component, the request ends when
    /// that is deactivated.
    /// </summary>
    /// <param name="seconds">Duration of the request.</param>
    public void Request(object owner, UnitStatus statuses, float seconds = float.PositiveInfinity)
    {
        Release(owner);
        var sceneObject = owner is SceneComponent component ? component.Object : owner as SceneObject;
        _requests.Add(new StatusRequest(owner, statuses, World.Time.Now + seconds, sceneObject, sceneObject.OrNull()?.Generation ?? -1));
    }

    public void Release(object owner)
    {
        for (var i = _requests.Count - 1; i >= 0; i--)
            if (_requests[i].Owner.Equals(owner))
                _requests.RemoveAt(i);
    }

    /// <summary>Whether any of the given flags is requested.</summary>
    public bool Has(UnitStatus statuses)
    {
        for (var i = _requests.Count - 1; i >= 0; i--)
            if (_requests[i].IsOver) _requests.RemoveAt(i);
            else if ((_requests[i].Statuses & statuses) != 0) return true;
        return false;
    }

    /// <summary>Removes all requests when the unit starts a new life.</summary>
    public void Clear() => _requests.Clear();

    /// <param name="Generation">Generation of the object that the request depends on. Below 0 for none.</param>
    private readonly record struct StatusRequest(object Owner, UnitStatus Statuses, double EndTime, SceneObject? SceneObject, int Generation)
    {
        public bool IsOver =>
            EndTime <= World.Time.Now || Generation >= 0
                && (SceneObject.OrNull() is not { IsActive: true } sceneObject || sceneObject.Generation != Generation);
    }
}

[Flags]
public enum UnitStatus
{
    /// <summary>The unit can't act or move.</summary>
    Stunned = 1,

    /// <summary>The unit ignores all input.</summary>
    InputBlocked = 2,

    /// <summary>The unit can't walk, and doesn't step aside for others.</summary>
    Rooted = 4,

    /// <summary>Gravity doesn't affect the unit.</summary>
    Weightless = 8,

    /// <summary>The unit can't be moved, not even by forces.</summary>
    Immovable = 16,

    /// <summary>The unit can't lose health, but can get status effects.</summary>
    Invulnerable = 32,

    /// <summary>The unit ignores all hits, including their status effects.</summary>
    HitImmune = 64,

    /// <summary>The unit is immune to flinching.</summary>
    SoftCCImmune = 128,

    /// <summary>The unit is immune to knockback and to being held, but not to flinching.</summary>
    HardCCImmune = 256,

    /// <summary>The unit is immune to flinching, knockback and being held.</summary>
    CCImmune = 512,

    /// <summary>The unit's animation has made its body invisible.</summary>
    Invisible = 1024,
}
