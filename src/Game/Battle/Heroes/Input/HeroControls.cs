namespace Eightfold;

/// <summary>Names of the input actions in a battle, and their key bindings. On-screen controls use the same names.</summary>
public static class HeroControls
{
    public const string Horizontal = "Horizontal";

    /// <summary>Vertical direction. Only downward input is used, to drop through a platform.</summary>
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
    public const string PlayDemonstration = "Watch";

    /// <summary>Applies the key bindings that the player has chosen.</summary>
    public static void BindKeys()
    {
        var input = World.Input;
        input.Bind(Horizontal, HeroKeyBindings.GetKeys(BindableAction.Left), HeroKeyBindings.GetKeys(BindableAction.Right), Stick.LeftX);
        input.Bind(Vertical, HeroKeyBindings.GetKeys(BindableAction.Drop), [], Stick.LeftY);
        input.Bind(Jump, HeroKeyBindings.GetKeys(BindableAction.Jump));
        input.Bind(Attack, HeroKeyBindings.GetKeys(BindableAction.Attack));
        input.Bind(Dash, HeroKeyBindings.GetKeys(BindableAction.Dash));
        input.Bind(Switch, HeroKeyBindings.GetKeys(BindableAction.Switch));
        input.Bind(Skill1, HeroKeyBindings.GetKeys(BindableAction.Skill1));
        input.Bind(Skill2, HeroKeyBindings.GetKeys(BindableAction.Skill2));
        input.Bind(Skill3, HeroKeyBindings.GetKeys(BindableAction.Skill3));
        input.Bind(Skill4, HeroKeyBindings.GetKeys(BindableAction.Skill4));
        input.Bind(PlayDemonstration, [.. ((Key[])[Key.H, Key.PadSelect]).Where(key => !HeroKeyBindings.IsCustomKey(key))]);
    }
}
