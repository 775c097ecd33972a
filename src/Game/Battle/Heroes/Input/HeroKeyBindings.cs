namespace Eightfold;

/// <summary>Battle actions whose keys the player can change.</summary>
public enum BindableAction { Left, Right, Drop, Jump, Attack, Dash, Skill1, Skill2, Skill3, Skill4, Switch }

/// <summary>Key bindings of the battle: the defaults, and the player's changes.</summary>
public static class HeroKeyBindings
{
    private static readonly Dictionary<BindableAction, Key[]> Defaults = new()
    {
        [BindableAction.Left] = [Key.A, Key.Left, Key.PadLeft],
        [BindableAction.Right] = [Key.D, Key.Right, Key.PadRight],
        [BindableAction.Drop] = [Key.S, Key.Down, Key.PadDown],
        [BindableAction.Jump] = [Key.Space, Key.PadSouth],
        [BindableAction.Attack] = [Key.J, Key.Z, Key.MouseLeft, Key.PadWest],
        [BindableAction.Dash] = [Key.K, Key.X, Key.Shift, Key.MouseRight, Key.PadRightShoulder],
        [BindableAction.Skill1] = [Key.D1, Key.Q, Key.PadLeftShoulder],
        [BindableAction.Skill2] = [Key.D2, Key.W, Key.PadLeftTrigger],
        [BindableAction.Skill3] = [Key.D3, Key.E, Key.PadRightTrigger],
        [BindableAction.Skill4] = [Key.D4, Key.R, Key.PadNorth],
        [BindableAction.Switch] = [Key.Tab, Key.MouseMiddle, Key.PadUp],
    };

    public static bool HasOnlyDefaults => CustomKeys.Count == 0;

    private static Dictionary<string, string> CustomKeys => PlayerLocalData.Instance.KeyBindings;

    /// <summary>
    /// Returns the keys of an action: keyboard first, then mouse, then gamepad. The first key of each device is the one
    /// shown to the player.
    /// </summary>
    public static Key[] GetKeys(BindableAction action) => [.. Enum.GetValues<KeyDevice>().SelectMany(device => GetKeys(action, device))];

    /// <summary>Returns the key that is shown for an action on a device, or none. Not every action has a mouse button.</summary>
    public static Key GetShownKey(BindableAction action, KeyDevice device) => GetKeys(action, device).FirstOrDefault();

    /// <summary>
    /// Whether the player may choose the key. The keys for back, auto-play and window mode are reserved, and so are the
    /// gamepad's sticks.
    /// </summary>
    public static bool CanAssign(Key key) =>
        key is > Key.None and < Key.StickLeft and not (Key.M or Key.N or Key.F11 or Key.PadStart or Key.PadLeftStick or Key.PadRightStick)
        && !World.Input["back"].Keys.Contains(key);

    /// <summary>
    /// Assigns a key to an action. If another action has this key, the two actions swap keys. The keys of other devices
    /// stay the same.
    /// </summary>
    /// <returns>
    /// New key of that other action, or a key of another device if it has none left on this one; none if no other action
    /// had the key.
    /// </returns>
    public static Key Assign(BindableAction action, Key key)
    {
        var device = GetDevice(key);
        var oldKey = GetShownKey(action, device);
        if (key == oldKey || !CanAssign(key)) return Key.None;
        BindableAction? otherAction = null;
        foreach (var candidate in Defaults.Keys)
            if (candidate != action && GetShownKey(candidate, device) == key) otherAction = candidate;
        if (otherAction is { } conflictingAction) CustomKeys[GetSettingName(conflictingAction, device)] = $"{oldKey}";
        CustomKeys[GetSettingName(action, device)] = $"{key}";
        SaveAndApply();
        return otherAction is { } changedAction ? oldKey == Key.None ? GetKeys(changedAction)[0] : oldKey : Key.None;
    }

    /// <summary>Whether the player has chosen the key for some action. It loses all default functions then.</summary>
    public static bool IsCustomKey(Key key) => CustomKeys.ContainsValue($"{key}");

    public static void Reset()
    {
        CustomKeys.Clear();
        SaveAndApply();
    }

    private static void SaveAndApply()
    {
        PlayerLocalData.Instance.Save();
        HeroControls.BindKeys();
        BattleSignals.KeyBindingsChanged.Post();
    }

    private static IEnumerable<Key> GetKeys(BindableAction action, KeyDevice device) =>
        FindCustomKey(action, device) is { } customKey ? customKey == Key.None ? [] : [customKey]
            : Defaults[action].Where(key => GetDevice(key) == device && !IsCustomKey(key));

    private static KeyDevice GetDevice(Key key) => key < Key.MouseLeft ? KeyDevice.Keyboard : key < Key.PadSouth ? KeyDevice.Mouse : KeyDevice.Gamepad;

    /// <summary>Returns the name under which a binding is saved. Keyboard bindings have no prefix, for compatibility with older settings.</summary>
    private static string GetSettingName(BindableAction action, KeyDevice device) => device == KeyDevice.Keyboard ? $"{action}" : $"{device}{action}";

    /// <summary>Returns null if the player hasn't chosen a key. Invalid names, perhaps saved by another version, are ignored.</summary>
    private static Key? FindCustomKey(BindableAction action, KeyDevice device) =>
        CustomKeys.TryGetValue(GetSettingName(action, device), out var name) && Enum.TryParse<Key>(name, out var key)
            && (CanAssign(key) && GetDevice(key) == device || key == Key.None && device != KeyDevice.Keyboard) ? key : null;
}

/// <summary>Device that a key belongs to.</summary>
public enum KeyDevice { Keyboard, Mouse, Gamepad }
