namespace Eightfold;

/// <summary>Forces that move a unit along one axis for a limited time. All values are distances per fixed step.</summary>
internal sealed class TimedForces
{
    private readonly List<TimedForce> _forces = [];

    public bool HasForces => _forces.Count > 0;

    public void Add(TimedForce force) => _forces.Add(force);

    /// <summary>
    /// Returns the sum of all forces and removes the expired ones. An expired force counts one last time, with the
    /// final value of its curve.
    /// </summary>
    public float SumAndRemoveExpired(double now)
    {
        var sum = 0f;
        for (var i = 0; i < _forces.Count; i++) sum += _forces[i].ValueAt(now);
        RemoveWhere(static (force, now) => force.HasExpired(now), now);
        return sum;
    }

    /// <summary>Returns the sum of all forces at another time, without removing any.</summary>
    public float SumAt(double time)
    {
        var sum = 0f;
        foreach (var force in _forces)
            if (time - force.StartTime <= force.Duration)
                sum += force.ValueAt(time);
        return sum;
    }

    /// <summary>Sets the amplifier of the forces that the filter selects. Removes them if the amplifier is 0 or less.</summary>
    public void SetAmplifier(ForceFilter filter, float amplifier)
    {
        for (var i = 0; i < _forces.Count; i++)
            if (_forces[i].Matches(filter))
                _forces[i] = _forces[i] with { Amplifier = amplifier };
        if (amplifier <= 0) RemoveWhere(static (force, filter) => force.Matches(filter), filter);
    }

    /// <summary>Reverses and weakens all forces.</summary>
    /// <returns>Whether any force is left.</returns>
    public bool Reverse(float factor)
    {
        var isAnyLeft = false;
        for (var i = 0; i < _forces.Count; i++)
        {
            var force = _forces[i];
            _forces[i] = force with { IsReversed = !force.IsReversed, Amplifier = force.Amplifier * factor };
            isAnyLeft |= _forces[i].Amplifier > 0;
        }
        return isAnyLeft;
    }

    /// <summary>Removes the matching forces. Their callbacks may add or remove others meanwhile.</summary>
    private void RemoveWhere<T>(Func<TimedForce, T, bool> isEnding, T argument)
    {
        for (var i = _forces.Count - 1; i >= 0; i--)
        {
            if (i >= _forces.Count || !isEnding(_forces[i], argument)) continue;
            var force = _forces[i];
            _forces.RemoveAt(i);
            force.Ended?.Invoke();
        }
    }
}

/// <summary>Selects forces by their direction. Forces that ignore collisions are only part of <see cref="All"/>.</summary>
public enum ForceFilter
{
    /// <summary>Reversed forces that respond to collisions.</summary>
    Reversed = -1,

    /// <summary>All forces, including those that ignore collisions.</summary>
    All,

    /// <summary>Forces that aren't reversed and respond to collisions.</summary>
    NotReversed,
}
