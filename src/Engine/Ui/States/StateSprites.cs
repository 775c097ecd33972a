/*
 * Puts the sprite for the control's state on the image of the same object. The base class calls
 * SetTarget when the state may have changed, and only a different sprite reaches ShowTransition.
 */
namespace Eightfold.Engine;

/// <summary>Changes the sprite of its image with the state of the control, without transition.</summary>
public sealed class StateSprites : StateVisual
{
    private Image _image = null!;
    private Sprite? _sprite;

    /// <summary>Sprite while a toggle is off.</summary>
    public Sprite? Off { get; set; }

    public Sprite? Hovered
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    public Sprite? Pressed
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    public Sprite? Disabled { get; set; }

    public StateSprites() => Seconds = 0;

    protected internal override void OnCreated()
    {
        // Must come before the base call, which registers this with the control: from then on it
        // can be shown, and ShowTransition needs the image.
        _image = Object.Get<Image>()!;
        base.OnCreated();
    }

    protected override bool SetTarget(Control control)
    {
        var sprite = Pick(control, Off, Hovered, Pressed, Disabled);
        if (ReferenceEquals(sprite, _sprite)) return false;
        _sprite = sprite;
        return true;
    }

    protected override void ShowTransition(float progress) => _image.StateSprite = _sprite;
}
