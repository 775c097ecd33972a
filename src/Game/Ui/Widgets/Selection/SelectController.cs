namespace Eightfold;

/// <summary>Which one of several things is chosen, by its key; none is the empty text.</summary>
public sealed class SelectController(string key)
{
    public event Action? Changed;

    public string CurrentKey { get; private set; } = key;

    /// <summary>What was chosen before.</summary>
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
