namespace Eightfold;

/// <summary>
/// What holds a unit, or shields it. Nobody sets that: whoever wants it makes a request and gives it back, so that those
/// of others stay. After the last one the unit is as it was before the first.
/// </summary>
public sealed class UnitHolds
{
    private readonly List<Wish> _wishes = [];

    /// <summary>Makes or replaces the request of an owner. That of an object or component ends when it is switched off.</summary>
    /// <param name="seconds">After which it ends by itself.</param>
    public void Request(object owner, Hold what, float seconds = float.PositiveInfinity)
    {
        Release(owner);
        var place = owner is SceneComponent component ? component.Object : owner as SceneObject;
        _wishes.Add(new Wish(owner, what, World.Time.Now + seconds, place, place.OrNull()?.Generation ?? -1));
    }

    public void Release(object owner)
    {
        for (var i = _wishes.Count - 1; i >= 0; i--)
            if (_wishes[i].Owner.Equals(owner))
                _wishes.RemoveAt(i);
    }

    /// <summary>Whether somebody wants any of these.</summary>
    public bool Has(Hold what)
    {
        for (var i = _wishes.Count - 1; i >= 0; i--)
            if (_wishes[i].IsOver) _wishes.RemoveAt(i);
            else if ((_wishes[i].What & what) != 0) return true;
        return false;
    }

    /// <summary>Another life begins.</summary>
    public void Clear() => _wishes.Clear();

    /// <param name="Generation">Of the object that it is tied to; below 0 for none.</param>
    private readonly record struct Wish(object Owner, Hold What, double Until, SceneObject? Place, int Generation)
    {
        public bool IsOver => Until <= World.Time.Now || Generation >= 0 && (Place.OrNull() is not { IsActive: true } place || place.Generation != Generation);
    }
}

[Flags]
public enum Hold
{
    /// <summary>It can do nothing at all.</summary>
    Stunned = 1,

    /// <summary>It does nothing that it is told.</summary>
    Deaf = 2,

    /// <summary>It doesn't walk.</summary>
    Rooted = 4,

    /// <summary>Nothing pulls it down.</summary>
    Weightless = 8,

    /// <summary>It stays where it is, whatever pushes or pulls.</summary>
    Still = 16,

    /// <summary>It loses no health.</summary>
    Unhurtable = 32,

    /// <summary>Nothing does anything to it.</summary>
    Immortal = 64,

    /// <summary>Small knocks don't shake it.</summary>
    SoftCCImmune = 128,

    /// <summary>A light blow may still shake it, but nothing holds or throws it.</summary>
    HardCCImmune = 256,

    /// <summary>Nothing shakes, holds or throws it.</summary>
    CCImmune = 512,
}
