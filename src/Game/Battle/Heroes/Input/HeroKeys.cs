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

    private static Dictionary<string, string> Chosen => PlayerLocalData.Instance.Keys;

    /// <summary>Those of the keyboard first, then of the mouse, then of the gamepad. The first of each is the one that is named.</summary>
    public static Key[] Of(HeroKey use) => [.. Enum.GetValues<KeyOwner>().SelectMany(owner => Of(use, owner))];

    /// <summary>The one that is named, or none: not everything has a button on the mouse.</summary>
    public static Key Find(HeroKey use, KeyOwner owner) => Of(use, owner).FirstOrDefault();

    /// <summary>What leads out of the fight does so, whatever happens; others switch AUTO or the window, and the stick walks.</summary>
    public static bool CanBeChosen(Key key) =>
        key is > Key.None and < Key.StickLeft and not (Key.M or Key.N or Key.F11 or Key.PadStart or Key.PadLeftStick or Key.PadRightStick)
        && !World.Input["back"].Keys.Contains(key);

    /// <summary>No key does two things: who had this one gets the one that becomes free. Keyboard, mouse and gamepad are chosen for each by itself.</summary>
    /// <returns>By which key that is done from now on, or none when nobody had it.</returns>
    public static Key Choose(HeroKey use, Key key)
    {
        var owner = OwnerOf(key);
        var before = Find(use, owner);
        if (key == before || !CanBeChosen(key)) return Key.None;
        HeroKey? other = null;
        foreach (var candidate in Usual.Keys)
            if (candidate != use && Find(candidate, owner) == key) other = candidate;
        if (other is { } loser) Chosen[Name(loser, owner)] = $"{before}";
        Chosen[Name(use, owner)] = $"{key}";
        Apply();
        return other is { } moved ? before == Key.None ? Of(moved)[0] : before : Key.None;
    }

    /// <summary>The player wants it for something that a hero does: whatever else it was for, it isn't any more.</summary>
    public static bool IsChosen(Key key) => Chosen.ContainsValue($"{key}");

    public static void Reset()
    {
        Chosen.Clear();
        Apply();
    }

    private static void Apply()
    {
        PlayerLocalData.Instance.Save();
        HeroControls.BindKeys();
        BattleSignals.ChangeKeys.Post();
    }

    private static IEnumerable<Key> Of(HeroKey use, KeyOwner owner) =>
        ChosenFor(use, owner) is { } own ? own == Key.None ? [] : [own]
            : Usual[use].Where(key => OwnerOf(key) == owner && !IsChosen(key));

    private static KeyOwner OwnerOf(Key key) => key < Key.MouseLeft ? KeyOwner.Keyboard : key < Key.PadSouth ? KeyOwner.Mouse : KeyOwner.Gamepad;

    /// <summary>The keyboard's came first, and are kept by the plain name.</summary>
    private static string Name(HeroKey use, KeyOwner owner) => owner == KeyOwner.Keyboard ? $"{use}" : $"{owner}{use}";

    /// <summary>A name that no such key has counts as not chosen: the record may come from another version.</summary>
    private static Key? ChosenFor(HeroKey use, KeyOwner owner) =>
        Chosen.TryGetValue(Name(use, owner), out var name) && Enum.TryParse<Key>(name, out var key)
            && (CanBeChosen(key) && OwnerOf(key) == owner || key == Key.None && owner != KeyOwner.Keyboard) ? key : null;
}

/// <summary>What a key is part of.</summary>
public enum KeyOwner { Keyboard, Mouse, Gamepad }
