namespace Eightfold;

/// <summary>Observable index that remembers its previous value.</summary>
public sealed class ObservableIndex : SceneComponent
{
    private int _index;

    public event Action? Changed;

    public int Index
    {
        get => _index;
        set
        {
            if (value == _index) return;
            (LastIndex, _index) = (_index, value);
            Changed?.Invoke();
        }
    }

    public int LastIndex { get; private set; }

    /// <summary>Restores the previous value without notifying listeners.</summary>
    public void RestoreLastIndex() => _index = LastIndex;
}
