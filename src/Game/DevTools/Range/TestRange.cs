namespace Eightfold;

/// <summary>A place to try out how units move and fight. It binds the keys and shows what developers want to see.</summary>
public sealed class TestRange : SceneComponent
{
    private const string SlowMotion = "slow motion";

    private bool _isSlow;

    [FromTemplate] private RangeHero Hero { get; set; } = null!;

    [FromTemplate] private SceneObject Overlay { get; set; } = null!;

    /// <summary>Lets the keys do what the hero can.</summary>
    public static void BindKeys()
    {
        var input = World.Input;
        input.Bind("move", [Key.A, Key.Left, Key.PadLeft], [Key.D, Key.Right, Key.PadRight], Stick.LeftX);
        input.Bind("look", [Key.S, Key.Down, Key.PadDown], [Key.W, Key.Up, Key.PadUp], Stick.LeftY);
        input.Bind("jump", Key.Space, Key.PadSouth);
        input.Bind("attack", Key.J, Key.MouseLeft, Key.PadWest);
        input.Bind("dash", Key.K, Key.Shift, Key.PadRightShoulder);
        input.Bind("weapon", Key.Tab, Key.PadNorth);
    }

    protected override void OnCreated() => BindKeys();

    protected override void OnEveryFrame()
    {
        if (World.Input["weapon"].WentDown) Hero.SwapWeapon();
        if (World.Input.WentDown(Key.F1)) Overlay.ActiveSelf = !Overlay.ActiveSelf;
        if (World.Input.WentDown(Key.F2)) SlowDown(!_isSlow);
    }

    private void SlowDown(bool isSlow)
    {
        _isSlow = isSlow;
        if (isSlow) World.Time.Scale.Request(SlowMotion, 0.2f, Object);
        else World.Time.Scale.Release(SlowMotion);
    }
}
