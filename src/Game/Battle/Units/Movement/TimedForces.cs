namespace Eightfold;

/// <summary>The forces that push a unit along one axis for a while. All count as ways a fixed step.</summary>
internal sealed class TimedForces
{
    private readonly List<PhysicsForce> _forces = [];

    public bool Any => _forces.Count > 0;

    public void Add(PhysicsForce force) => _forces.Add(force);

    /// <summary>What they come to now. One that is over counts a last time, with the end of its curve.</summary>
    public float Take(double now)
    {
        var sum = 0f;
        for (var i = 0; i < _forces.Count; i++) sum += _forces[i].At(now);
        End(static (force, now) => force.IsOver(now), now);
        return sum;
    }

    /// <summary>What they come to at another time, without ending any.</summary>
    public float At(double time)
    {
        var sum = 0f;
        foreach (var force in _forces)
            if (time - force.Start <= force.Duration)
                sum += force.At(time);
        return sum;
    }

    /// <summary>Weakens those that a collision weakens; what is left with nothing ends.</summary>
    public void Reduce(ForceSide side, float amplifier)
    {
        for (var i = 0; i < _forces.Count; i++)
            if (_forces[i].Is(side))
                _forces[i] = _forces[i] with { Amplifier = amplifier };
        if (amplifier <= 0) End(static (force, side) => force.Is(side), side);
    }

    /// <summary>Sends them back the other way, weaker.</summary>
    /// <returns>Whether any still pushes.</returns>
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

    /// <summary>Whoever hears of an end may add or end others.</summary>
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

/// <summary>Which forces a collision means.</summary>
public enum ForceSide
{
    /// <summary>Those turned round, if they mind collisions.</summary>
    Flipped = -1,
    All,

    /// <summary>Those not turned round, if they mind collisions.</summary>
    Straight,
}
