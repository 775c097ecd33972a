namespace Eightfold.Engine;

/// <summary>Changes the picture of its object by the state of the control, at once.</summary>
public sealed class StateSprites : StateLook
{
    private Image _image = null!;
    private Sprite? _shown;

    /// <summary>While a toggle is off.</summary>
    public Sprite? Off { get; set; }

    public Sprite? Hovered
    {
        get;
        set
        {
            field = value;
            Renew();
        }
    }

    public Sprite? Pressed
    {
        get;
        set
        {
            field = value;
            Renew();
        }
    }

    public Sprite? Disabled { get; set; }

    public StateSprites() => Seconds = 0;

    protected internal override void OnCreated()
    {
        _image = Object.Get<Image>()!;
        base.OnCreated();
    }

    protected override bool Aim(Control control)
    {
        var sprite = Pick(control, Off, Hovered, Pressed, Disabled);
        if (ReferenceEquals(sprite, _shown)) return false;
        _shown = sprite;
        return true;
    }

    protected override void Blend(float share) => _image.StateSprite = _shown;
}
