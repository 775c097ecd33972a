namespace Eightfold;

/// <summary>On-screen controls of the battle, with their saved positions.</summary>
public sealed class BattleControls : SceneComponent
{
    private static BattleControls? _instance;

    private readonly List<MovableControl> _controls = [];

    /// <summary>Controls of the running battle; null outside of a battle.</summary>
    [AliveOrNull]
    public static BattleControls? Current => _instance.OrNull();

    /// <summary>Whether the battle is played with keyboard, mouse or gamepad. False while the player arranges the touch controls.</summary>
    public static bool IsKeyInput => World.Input.Device != InputDevice.Touch && Current is not { IsArranging: true };

    /// <summary>Whether the player is arranging the controls. Meanwhile, they don't control the hero.</summary>
    public bool IsArranging { get; private set; }

    /// <summary>Whether the player has moved a control since the last save.</summary>
    public bool IsModified => _controls.Exists(static control => control.IsModified);

    private static PlayerLocalData LocalData => PlayerLocalData.Instance;

    /// <summary>Lets the player arrange the controls.</summary>
    public void StartArranging() => Init(canMove: true);

    /// <summary>Ends the arrangement of the controls. They work normally again.</summary>
    public void StopArranging() => Init(canMove: false);

    public void SavePositions()
    {
        LocalData.ControlPositions = _controls.ConvertAll(static control => control.RecordPosition());
        LocalData.Save();
        Init(IsArranging);
    }

    /// <summary>Restores the default positions.</summary>
    public void ResetPositions()
    {
        LocalData.ResetControlPositions();
        LoadPositions();
        Init(IsArranging);
    }

    /// <summary>Restores the saved positions.</summary>
    public void LoadPositions()
    {
        foreach (var control in _controls) control.ApplySavedPosition();
    }

    protected override void OnCreated()
    {
        _instance = this;
        Object.GetAllInChildren(_controls, includeInactive: true);
    }

    protected override void OnFirstFrame() => LoadPositions();

    private void Init(bool canMove)
    {
        IsArranging = canMove;
        foreach (var control in _controls) control.Init(canMove);
    }
}
