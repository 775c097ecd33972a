namespace Eightfold.Engine;

/// <summary>
/// How fast game time passes. Nobody sets the number: whoever wants it slower makes a named request, and the
/// lowest one wins.
/// </summary>
public sealed class TimeScale
{
    private readonly List<(string Name, float Value, SceneObject? Owner)> _requests = [];

    /// <summary>1 without any request.</summary>
    public float Value { get; private set; } = 1;

    /// <summary>Makes or replaces the request of that name; with an owner, it ends when that object is switched off.</summary>
    public void Request(string name, float value, SceneObject? owner = null)
    {
        _requests.RemoveAll(request => request.Name == name);
        _requests.Add((name, value, owner));
        Settle();
    }

    public void Release(string name)
    {
        if (_requests.RemoveAll(request => request.Name == name) > 0) Settle();
    }

    internal void ReleaseOf(SceneObject owner)
    {
        if (_requests.Count > 0 && _requests.RemoveAll(request => ReferenceEquals(request.Owner, owner)) > 0) Settle();
    }

    /// <summary>Drops every request, as a scene change does.</summary>
    internal void Clear()
    {
        _requests.Clear();
        Settle();
    }

    private void Settle()
    {
        Value = 1;
        foreach (var request in _requests) Value = Math.Min(Value, request.Value);
    }
}
