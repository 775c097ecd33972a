namespace Eightfold;

/// <summary>Selection of one among several elements, by key. An empty key means that none is selected.</summary>
public sealed class SelectController(string key)
{
    public event Action? Changed;

    public string CurrentKey { get; private set; } = key;

    /// <summary>Key of the previous selection.</summary>
    public string LastKey { get; private set; } = "";

    public void Select(string key)
    {
        if (CurrentKey != key) SetCurrentKey(key);
    }

    public void Deselect(string key)
    {
        if (CurrentKey == key) DeselectCurrent();
    }

    public void DeselectCurrent() => SetCurrentKey("");

    private void SetCurrentKey(string key)
    {
        (LastKey, CurrentKey) = (CurrentKey, key);
        Changed?.Invoke();
    }
}
