namespace Eightfold;

/// <summary>Forces that move a unit along one axis for a limited time. All values are distances per fixed step.</summary>
internal sealed class TimedForces
{
    private readonly List<PhysicsForce> _forces = [];

    public bool Any => _forces.Count > 0;

    public void Add(PhysicsForce force) => _forces.Add(force);

    /// <summary>
    /// Returns the sum of all forces and removes the expired ones. An expired force counts one last time, with the
    /// final value of its curve.
    /// </summary>
    public float Take(double now)
    {
        var sum = 0f;
        for (var i = 0; i < _forces.Count; i++) sum += _forces[i].At(now);
        End(static (force, now) => force.IsOver(now), now);
        return sum;
    }

    /// <summary>Returns the sum of all forces at another time, without removing any.</summary>
    public float At(double time)
    {
        var sum = 0f;
        foreach (var force in _forces)
            if (time - force.Start <= force.Duration)
                sum += force.At(time);
        return sum;
    }

    /// <summary>Weakens the forces that a collision affects. Removes them at 0.</summary>
    public void Reduce(ForceSide side, float amplifier)
    {
        for (var i = 0; i < _forces.Count; i++)
            if (_forces[i].Is(side))
                _forces[i] = _forces[i] with { Amplifier = amplifier };
        if (amplifier <= 0) End(static (force, side) => force.Is(side), side);
    }

    /// <summary>Reverses and weakens all forces.</summary>
    /// <returns>Whether any force is left.</returns>
    public bool Bounce(float share)
    {
        var pushes = false;
        for (var i = 0; i < _forces.Count; i++)
        {
            var force = _forces[i];
            _forces[i] = force with { IsFlipped = !force.IsFlipped, Amplifier = force.Amplifier * share };
            pushes |= _forces[i].Amplifier > 0;
        }
        return pushes;
    }

    /// <summary>Removes the matching forces. Their callbacks may add or remove others meanwhile.</summary>
    private void End<T>(Func<PhysicsForce, T, bool> isEnding, T with)
    {
        for (var i = _forces.Count - 1; i >= 0; i--)
        {
            if (i >= _forces.Count || !isEnding(_forces[i], with)) continue;
            var force = _forces[i];
            _forces.RemoveAt(i);
            force.Ended?.Invoke();
        }
    }
}

/// <summary>Selects the forces that a collision affects.</summary>
public enum ForceSide
{
    /// <summary>Reversed forces that respond to collisions.</summary>
    Flipped = -1,
    All,

    /// <summary>Forces that aren't reversed and respond to collisions.</summary>
    Straight,
}
