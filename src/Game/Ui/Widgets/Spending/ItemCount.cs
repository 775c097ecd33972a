namespace Eightfold;

/// <summary>How many, from 1 to the most there can be: one more, one less, or all the way.</summary>
public sealed class ItemCount : SceneComponent
{
    private int _most;

    /// <summary>Told the number whenever one is shown.</summary>
    public event Action<int>? Changed;

    public int Value { get; private set; }

    [FromTemplate] private Text CombinableItemDisplay { get; set; } = null!;

    /// <param name="first">With this it begins; with the most unless said otherwise.</param>
    public void Init(int most, int first = int.MaxValue)
    {
        _most = most;
        Show(first);
    }

    public void OnClickDecreaseMax() => Show(1);

    public void OnClickDecrease() => Show(Value - 1);

    public void OnClickIncrease() => Show(Value + 1);

    public void OnClickIncreaseMax() => Show(_most);

    private void Show(int value)
    {
        Value = Math.Clamp(value, 1, _most);
        CombinableItemDisplay.Content = Value.ToString();
        Changed?.Invoke(Value);
    }
}
