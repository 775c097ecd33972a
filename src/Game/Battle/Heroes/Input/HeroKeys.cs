namespace Eightfold;

/// <summary>Battle actions whose keys the player can change.</summary>
public enum HeroKey { Left, Right, Drop, Jump, Attack, Dash, Skill1, Skill2, Skill3, Skill4, Switch }

/// <summary>Key bindings of the battle: the defaults, and the player's changes.</summary>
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

    /// <summary>
    /// Returns the keys of an action: keyboard first, then mouse, then gamepad. The first key of each device is the one
    /// shown to the player.
    /// </summary>
    public static Key[] Of(HeroKey use) => [.. Enum.GetValues<KeyOwner>().SelectMany(owner => Of(use, owner))];

    /// <summary>Returns the key that is shown for an action on a device, or none. Not every action has a mouse button.</summary>
    public static Key Find(HeroKey use, KeyOwner owner) => Of(use, owner).FirstOrDefault();

    /// <summary>
    /// Whether the player may choose the key. The keys for back, auto-play and window mode are reserved, and so are the
    /// gamepad's sticks.
    /// </summary>
    public static bool CanBeChosen(Key key) =>
        key is > Key.None and < Key.StickLeft and not (Key.M or Key.N or Key.F11 or Key.PadStart or Key.PadLeftStick or Key.PadRightStick)
        && !World.Input["back"].Keys.Contains(key);

    /// <summary>
    /// Assigns a key to an action. If another action has this key, the two actions swap keys. The keys of other devices
    /// stay the same.
    /// </summary>
    /// <returns>New key of that other action; none if no other action had the key.</returns>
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

    /// <summary>Whether the player has chosen the key for some action. It loses all default functions then.</summary>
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

    /// <summary>Returns the name under which a binding is saved. Keyboard bindings have no prefix, for compatibility with older settings.</summary>
    private static string Name(HeroKey use, KeyOwner owner) => owner == KeyOwner.Keyboard ? $"{use}" : $"{owner}{use}";

    /// <summary>Returns null if the player hasn't chosen a key. Invalid names, perhaps saved by another version, are ignored.</summary>
    private static Key? ChosenFor(HeroKey use, KeyOwner owner) =>
        Chosen.TryGetValue(Name(use, owner), out var name) && Enum.TryParse<Key>(name, out var key)
            && (CanBeChosen(key) && OwnerOf(key) == owner || key == Key.None && owner != KeyOwner.Keyboard) ? key : null;
}

/// <summary>Device that a key belongs to.</summary>
public enum KeyOwner { Keyboard, Mouse, Gamepad }
