namespace Eightfold;

/// <summary>The names of what a player can do with a hero, and the keys for it. On-screen controls carry the same names.</summary>
public static class HeroControls
{
    public const string Horizontal = "Horizontal";
    public const string Vertical = "Vertical";
    public const string Attack = "Attack";
    public const string Jump = "Jump";
    public const string Dash = "Dash";
    public const string Switch = "SwitchCharacter";
    public const string Skill1 = "Skill1";
    public const string Skill2 = "Skill2";
    public const string Skill3 = "Skill3";
    public const string Skill4 = "Skill4";

    public static void BindKeys()
    {
        var input = World.Input;
        input.Bind(Horizontal, [Key.A, Key.Left, Key.PadLeft], [Key.D, Key.Right, Key.PadRight], Stick.LeftX);
        input.Bind(Vertical, [Key.S, Key.Down, Key.PadDown], [Key.Up], Stick.LeftY);
        input.Bind(Jump, Key.Space, Key.PadSouth);
        input.Bind(Attack, Key.MouseLeft, Key.Z, Key.J, Key.PadWest);
        input.Bind(Dash, Key.MouseRight, Key.X, Key.K, Key.Shift, Key.PadRightShoulder);
        input.Bind(Switch, Key.MouseMiddle, Key.Tab, Key.PadUp);
        input.Bind(Skill1, Key.D1, Key.Q, Key.PadLeftShoulder);
        input.Bind(Skill2, Key.D2, Key.W, Key.PadLeftTrigger);
        input.Bind(Skill3, Key.D3, Key.E, Key.PadRightTrigger);
        input.Bind(Skill4, Key.D4, Key.R, Key.PadNorth);
    }
}
