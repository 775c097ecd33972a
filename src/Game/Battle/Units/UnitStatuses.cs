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
    /// <summary>Can't act or move.</summary>
    Stunned = 1,

    /// <summary>Ignores all input.</summary>
    InputBlocked = 2,

    /// <summary>Can't walk.</summary>
    Rooted = 4,

    /// <summary>Isn't affected by gravity.</summary>
    Weightless = 8,

    /// <summary>Can't be moved, not even by forces.</summary>
    Still = 16,

    /// <summary>Can't lose health, but can get status effects.</summary>
    Unhurtable = 32,

    /// <summary>Ignores all hits, including their status effects.</summary>
    Immortal = 64,

    /// <summary>Immune to flinching.</summary>
    SoftCCImmune = 128,

    /// <summary>Immune to knockback and to being held, but not to flinching.</summary>
    HardCCImmune = 256,

    /// <summary>Immune to flinching, knockback and being held.</summary>
    CCImmune = 512,
}
