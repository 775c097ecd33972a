namespace Eightfold;

/// <summary>Names of the input actions in a battle, and their key bindings. On-screen controls use the same names.</summary>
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

    /// <summary>Plays the demonstration that belongs to a tutorial text.</summary>
    public const string Watch = "Watch";

    /// <summary>Applies the key bindings that the player has chosen.</summary>
    public static void BindKeys()
    {
        var input = World.Input;
        input.Bind(Horizontal, HeroKeys.Of(HeroKey.Left), HeroKeys.Of(HeroKey.Right), Stick.LeftX);
        input.Bind(Vertical, HeroKeys.Of(HeroKey.Drop), [], Stick.LeftY);
        input.Bind(Jump, HeroKeys.Of(HeroKey.Jump));
        input.Bind(Attack, HeroKeys.Of(HeroKey.Attack));
        input.Bind(Dash, HeroKeys.Of(HeroKey.Dash));
        input.Bind(Switch, HeroKeys.Of(HeroKey.Switch));
        input.Bind(Skill1, HeroKeys.Of(HeroKey.Skill1));
        input.Bind(Skill2, HeroKeys.Of(HeroKey.Skill2));
        input.Bind(Skill3, HeroKeys.Of(HeroKey.Skill3));
        input.Bind(Skill4, HeroKeys.Of(HeroKey.Skill4));
        input.Bind(Watch, [.. ((Key[])[Key.H, Key.PadSelect]).Where(key => !HeroKeys.IsChosen(key))]);
    }
}
