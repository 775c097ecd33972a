using System.Numerics;

namespace Eightfold;

/// <summary>Row of a keyboard. Some keys are wider, such as Enter.</summary>
public sealed class KeyboardRow : SceneComponent
{
    public Key[] Keys { get; set; } = [];

    /// <summary>Template for a key.</summary>
    [FromTemplate] private Template Cap { get; set; } = null!;

    protected override void OnCreated()
    {
        foreach (var key in Keys)
        {
            var cap = Cap.Create(Transform);
            cap.Name = key.ToString();
            cap.Get<InputIndicator>()!.Key = key;
            cap.Get<LayoutItem>()!.Flexible = new Vector2(key switch { Key.Space => 7, Key.Backspace or Key.Enter or Key.Shift => 2, _ => 1 }, 0);
        }
    }
}
