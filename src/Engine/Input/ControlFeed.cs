namespace Eightfold.Engine;

/// <summary>What one on-screen control says about an action; disposing it ends its say.</summary>
public sealed class ControlFeed : IDisposable
{
    private readonly List<ControlFeed> _all;
    private bool _isOn;

    internal ControlFeed(List<ControlFeed> all) => _all = all;

    /// <summary>Whether the control can be used now.</summary>
    public bool IsOn
    {
        get => _isOn;
        set
        {
            _isOn = value;
            Value = 0;
        }
    }

    /// <summary>1 while a button is pressed, −1 to 1 for a stick.</summary>
    public float Value { get; set; }

    public void Dispose() => _all.Remove(this);
}
