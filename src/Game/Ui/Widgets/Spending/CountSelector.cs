namespace Eightfold;

/// <summary>Selects an amount between 1 and a maximum, with buttons for minus, plus, minimum and maximum.</summary>
public sealed class CountSelector : SceneComponent
{
    private int _max;

    /// <summary>Called with the amount after every press, and initially.</summary>
    public event Action<int>? Changed;

    public int Value { get; private set; }

    [FromTemplate] private Text CountText { get; set; } = null!;

    /// <param name="initial">Initial amount. By default, it is the maximum.</param>
    public void Init(int max, int initial = int.MaxValue)
    {
        _max = max;
        Select(initial);
    }

    /// <summary>Selects the minimum of 1.</summary>
    public void OnClickDecreaseMax() => Select(1);

    public void OnClickDecrease() => Select(Value - 1);

    public void OnClickIncrease() => Select(Value + 1);

    /// <summary>Selects the maximum.</summary>
    public void OnClickIncreaseMax() => Select(_max);

    private void Select(int value)
    {
        Value = Math.Clamp(value, 1, _max);
        CountText.Content = Value.ToString();
        Changed?.Invoke(Value);
    }
}
