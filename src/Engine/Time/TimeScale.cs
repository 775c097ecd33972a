namespace Eightfold.Engine;

/// <summary>
/// Speed of game time, for pauses and slow motion. Callers can't set it directly: each makes a named request, and the
/// lowest requested value applies.
/// </summary>
public sealed class TimeScale
{
    private readonly List<(string Name, float Value, SceneObject? Owner)> _requests = [];

    /// <summary>Current speed; 1 without any request.</summary>
    public float Value { get; private set; } = 1;

    /// <summary>
    /// Requests a speed. This replaces an earlier request with the same name and owner. The request ends with
    /// <see cref="Release"/>, or when the owner is deactivated.
    /// </summary>
    public void Request(string name, float value, SceneObject? owner = null)
    {
        Remove(name, owner);
        if (owner is null || owner.IsActive) _requests.Add((name, Math.Max(0, value), owner));
        UpdateValue();
    }

    /// <summary>Whether there is a request with a name, from any owner.</summary>
    public bool IsRequested(string name)
    {
        foreach (var request in _requests)
            if (request.Name == name)
                return true;
        return false;
    }

    /// <summary>Ends an owner's request. Requests of other owners with the same name continue.</summary>
    public void Release(string name, SceneObject? owner = null)
    {
        Remove(name, owner);
        UpdateValue();
    }

    internal void ReleaseAll(SceneObject owner)
    {
        if (_requests.Count == 0) return;
        for (var i = _requests.Count - 1; i >= 0; i--)
            if (ReferenceEquals(_requests[i].Owner, owner))
                _requests.RemoveAt(i);
        UpdateValue();
    }

    /// <summary>Removes all requests when the scene changes.</summary>
    internal void Clear()
    {
        _requests.Clear();
        UpdateValue();
    }

    private void Remove(string name, SceneObject? owner)
    {
        for (var i = _requests.Count - 1; i >= 0; i--)
            if (_requests[i].Name == name && ReferenceEquals(_requests[i].Owner, owner))
                _requests.RemoveAt(i);
    }

    private void UpdateValue()
    {
        var lowest = float.MaxValue;
        foreach (var request in _requests) lowest = Math.Min(lowest, request.Value);
        Value = _requests.Count == 0 ? 1 : lowest;
    }
}
