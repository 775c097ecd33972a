namespace Eightfold;

/// <summary>Amounts of things by their id, and word of their changes.</summary>
public sealed class ResourceCollection
{
    private readonly Dictionary<int, int> _amounts = [];

    public event EventHandler<ResourceChangeEventArgs>? OnResourceChange;

    public bool ContainResource(int id) => _amounts.ContainsKey(id);

    /// <summary>False, and nothing done, for one that is there.</summary>
    public bool AddResource(int id, int value) => _amounts.TryAdd(id, value);

    public int GetResource(int id) => _amounts.GetValueOrDefault(id);

    /// <summary>False, and nothing done, for one that isn't there.</summary>
    public bool UpdateResource(int id, int value)
    {
        if (!ContainResource(id)) return false;
        _amounts[id] = value;
        OnResourceChange?.Invoke(this, new ResourceChangeEventArgs(id, value));
        return true;
    }
}

public sealed record ResourceChangeEventArgs(int IdResources, int Value);
