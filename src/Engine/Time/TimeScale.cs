namespace Eightfold.Engine;

/// <summary>
/// How fast game time passes. Nobody sets the number: whoever wants it slower makes a named request of his own, and
/// the lowest one wins.
/// </summary>
public sealed class TimeScale
{
    private readonly List<(string Name, float Value, SceneObject? Owner)> _requests = [];

    /// <summary>1 without any request.</summary>
    public float Value { get; private set; } = 1;

    /// <summary>Makes or replaces the owner's request of that name. It ends with <see cref="Release"/>, or when he is switched off.</summary>
    public void Request(string name, float value, SceneObject? owner = null)
    {
        Drop(name, owner);
        if (owner is null || owner.IsActive) _requests.Add((name, Math.Max(0, value), owner));
        Settle();
    }

    /// <summary>Whether there is a request of that name, whosever it is.</summary>
    public bool IsRequested(string name)
    {
        foreach (var request in _requests)
            if (request.Name == name)
                return true;
        return false;
    }

    /// <summary>Ends the owner's request; those of others with that name stay.</summary>
    public void Release(string name, SceneObject? owner = null)
    {
        Drop(name, owner);
        Settle();
    }

    internal void ReleaseOf(SceneObject owner)
    {
        if (_requests.Count == 0) return;
        for (var i = _requests.Count - 1; i >= 0; i--)
            if (ReferenceEquals(_requests[i].Owner, owner))
                _requests.RemoveAt(i);
        Settle();
    }

    /// <summary>Drops every request, as a scene change does.</summary>
    internal void Clear()
    {
        _requests.Clear();
        Settle();
    }

    private void Drop(string name, SceneObject? owner)
    {
        for (var i = _requests.Count - 1; i >= 0; i--)
            if (_requests[i].Name == name && ReferenceEquals(_requests[i].Owner, owner))
                _requests.RemoveAt(i);
    }

    private void Settle()
    {
        var lowest = float.MaxValue;
        foreach (var request in _requests) lowest = Math.Min(lowest, request.Value);
        Value = _requests.Count == 0 ? 1 : lowest;
    }
}
