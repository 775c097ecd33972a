namespace Eightfold;

/// <summary>Amounts of resources by id, with a change event.</summary>
public sealed class ResourceCollection
{
    private readonly Dictionary<int, int> _amounts = [];

    public event EventHandler<ResourceChangeEventArgs>? ResourceChanged;

    public bool ContainsResource(int id) => _amounts.ContainsKey(id);

    /// <summary>Adds a new resource. Returns false, and changes nothing, if the resource exists already.</summary>
    public bool AddResource(int id, int value) => _amounts.TryAdd(id, value);

    public int GetResource(int id) => _amounts.GetValueOrDefault(id);

    /// <summary>Sets the amount of an existing resource. Returns false if the resource doesn't exist.</summary>
    public bool SetResource(int id, int value)
    {
        if (!ContainsResource(id)) return false;
        _amounts[id] = value;
        ResourceChanged?.Invoke(this, new ResourceChangeEventArgs(id, value));
        return true;
    }
}

public sealed record ResourceChangeEventArgs(int ResourceId, int Value);
