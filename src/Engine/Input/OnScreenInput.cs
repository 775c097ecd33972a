namespace Eightfold.Engine;

/// <summary>Input of one on-screen control for an action. Disposing it removes the control from the action.</summary>
public sealed class OnScreenInput : IDisposable
{
    private readonly List<OnScreenInput> _inputsOfAction;
    private bool _isAvailable;

    internal OnScreenInput(List<OnScreenInput> inputsOfAction) => _inputsOfAction = inputsOfAction;

    /// <summary>Whether the control is visible and can be used.</summary>
    public bool IsAvailable
    {
        get => _isAvailable;
        set
        {
            _isAvailable = value;
            Value = 0;
        }
    }

    /// <summary>Current input: 1 while a button is pressed, −1 to 1 for a stick.</summary>
    public float Value { get; set; }

    public void Dispose() => _inputsOfAction.Remove(this);
}
