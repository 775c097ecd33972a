namespace Eightfold;

/// <summary>What a key can be for in a battle.</summary>
public enum HeroKey { Left, Right, Drop, Jump, Attack, Dash, Skill1, Skill2, Skill3, Skill4, Switch }

/// <summary>Which keys do what in a battle: those that everybody begins with, and what the player chose instead.</summary>
public static class HeroKeys
{
    private static readonly Dictionary<HeroKey, Key[]> Usual = new()
    {
        [HeroKey.Left] = [Key.A, Key.Left, Key.PadLeft],
        [HeroKey.Right] = [Key.D, Key.Right, Key.PadRight],
        [HeroKey.Drop] = [Key.S, Key.Down, Key.PadDown],
        [HeroKey.Jump] = [Key.Space, Key.PadSouth],
        [HeroKey.Attack] = [Key.J, Key.Z, Key.MouseLeft, Key.PadWest],
        [HeroKey.Dash] = [Key.K, Key.X, Key.Shift, Key.MouseRight, Key.PadRightShoulder],
        [HeroKey.Skill1] = [Key.D1, Key.Q, Key.PadLeftShoulder],
        [HeroKey.Skill2] = [Key.D2, Key.W, Key.PadLeftTrigger],
        [HeroKey.Skill3] = [Key.D3, Key.E, Key.PadRightTrigger],
        [HeroKey.Skill4] = [Key.D4, Key.R, Key.PadNorth],
        [HeroKey.Switch] = [Key.Tab, Key.MouseMiddle, Key.PadUp],
    };

    public static bool IsUsual => Chosen.Count == 0;

    private static Dictionary<string, string> Chosen => DataAccountPlayer.PlayerLocalData.Keys;

    /// <summary>The one of the keyboard that is named first, then those of the mouse and the gamepad.</summary>
    public static Key[] Of(HeroKey use)
    {
        var own = ChosenFor(use);
        return [.. own == Key.None ? [] : new[] { own }, .. Usual[use].Where(key => !IsOfKeyboard(key) || own == Key.None && !Chosen.ContainsValue($"{key}"))];
    }

    /// <summary>Escape leads out of the fight, whatever happens.</summary>
    public static bool CanBeChosen(Key key) => IsOfKeyboard(key) && key != Key.Escape;

    /// <summary>No key does two things: who had this one gets the one that becomes free.</summary>
    /// <returns>Who that is, if anybody.</returns>
    public static HeroKey? Choose(HeroKey use, Key key)
    {
        var before = Of(use)[0];
        if (key == before || !CanBeChosen(key)) return null;
        HeroKey? other = null;
        foreach (var candidate in Usual.Keys)
            if (candidate != use && Of(candidate)[0] == key) other = candidate;
        if (other is { } loser) Chosen[$"{loser}"] = $"{before}";
        Chosen[$"{use}"] = $"{key}";
        Apply();
        return other;
    }

    public static void Reset()
    {
        Chosen.Clear();
        Apply();
    }

    private static void Apply()
    {
        DataAccountPlayer.SaveDataLocal();
        HeroControls.BindKeys();
        BattleSignals.ChangeKeys.Post();
    }

    private static bool IsOfKeyboard(Key key) => key is > Key.None and < Key.MouseLeft;

    /// <summary>A name that no key has counts as none: the record may come from another version.</summary>
    private static Key ChosenFor(HeroKey use) =>
        Enum.TryParse<Key>(Chosen.GetValueOrDefault($"{use}"), out var key) && CanBeChosen(key) ? key : Key.None;
}
