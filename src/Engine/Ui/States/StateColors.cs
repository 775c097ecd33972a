/*
 * SetTarget picks the colour for the control's state and fixes both ends of a blend, which
 * ShowTransition then writes to the graphic.
 */
namespace Eightfold.Engine;

/// <summary>Changes the colour of its graphic with the state of the control.</summary>
public sealed class StateColors : StateVisual
{
    private Graphic _graphic = null!;
    /// <summary>
    /// Read back from the graphic at each change of target, so an interrupted transition continues
    /// from the colour it had reached.
    /// </summary>
    private Color? _from;
    private Color? _to;

    /// <summary>Colour while a toggle is off.</summary>
    public Color? Off { get; set; }
    public Color? Hovered { get; set; }
    public Color? Pressed { get; set; }
    public Color? Disabled { get; set; }

    protected internal override void OnCreated()
    {
        _graphic = Object.Get<Graphic>()!;
        base.OnCreated();
    }

    protected override bool SetTarget(Control control)
    {
        var to = Pick(control, Off, Hovered, Pressed, Disabled);
        if (to == _to) return false;
        (_from, _to) = (_graphic.StateColor, to);
        return true;
    }

    /// <summary>
    /// A null end blends as the graphic's own Color, but at 1 the null itself is stored.
    /// </summary>
    protected override void ShowTransition(float progress) => _graphic.StateColor =
        progress >= 1 ? _to : Color.Lerp(_from ?? _graphic.Color, _to ?? _graphic.Color, progress);
}
