namespace Eightfold;

/// <summary>Amounts of resources by id, with a change event.</summary>
public sealed class ResourceCollection
{
    private readonly Dictionary<int, int> _amounts = [];

    public event EventHandler<ResourceChangeEventArgs>? OnResourceChange;

    public bool ContainResource(int id) => _amounts.ContainsKey(id);

    /// <summary>Returns false without changing the amount if the resource exists already.</summary>
    public bool AddResource(int id, int value) => _amounts.TryAdd(id, value);

    public int GetResource(int id) => _amounts.GetValueOrDefault(id);

    /// <summary>Returns false if the resource doesn't exist.</summary>
    public bool UpdateResource(int id, int value)
    {
        if (!ContainResource(id)) return false;
        _amounts[id] = value;
        OnResourceChange?.Invoke(this, new ResourceChangeEventArgs(id, value));
        return true;
    }
}

public sealed record ResourceChangeEventArgs(int IdResources, int Value);
