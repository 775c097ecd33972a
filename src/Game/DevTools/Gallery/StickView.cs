/*
 * Binds an input action to each of two stick axes and moves a knob by their values every frame.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Shows the position of a gamepad stick.</summary>
public sealed class StickView : SceneComponent
{
    private InputAction _x = null!;
    private InputAction _y = null!;

    public Stick HorizontalAxis { get; set; }

    public Stick VerticalAxis { get; set; }

    [FromTemplate] private UiTransform Knob { get; set; } = null!;

    protected override void OnCreated() => (_x, _y) = (Bind(HorizontalAxis), Bind(VerticalAxis));

    /// <summary>
    /// A value of 1 moves the knob by a quarter of the rectangle's size, such as 50 for a width of
    /// 200.
    /// </summary>
    protected override void OnEveryFrame() => Knob.AnchoredPosition = new Vector2(_x.Value, _y.Value) * Rect.Size / 4;

    /// <summary>
    /// The axis name doubles as the action name, so views of the same axis share one name.
    /// </summary>
    private static InputAction Bind(Stick stick)
    {
        var name = stick.ToString();
        World.Input.Bind(name, [], [], stick);
        return World.Input[name];
    }
}
