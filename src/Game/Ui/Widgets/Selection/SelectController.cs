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
        if (CurrentKey != key) ChangeSelect(key);
    }

    public void UnSelect(string key)
    {
        if (CurrentKey == key) UnSelectCurrent();
    }

    public void UnSelectCurrent() => ChangeSelect("");

    private void ChangeSelect(string key)
    {
        (LastKey, CurrentKey) = (CurrentKey, key);
        Changed?.Invoke();
    }
}
