namespace Eightfold;

/// <summary>A number that others follow, with one step back.</summary>
public sealed class DataIndex : SceneComponent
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

    /// <summary>Tells nobody.</summary>
    public void ReverseToLastIndex() => _index = LastIndex;
}
