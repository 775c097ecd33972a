namespace Eightfold;

/// <summary>On-screen controls of the battle, with their saved positions.</summary>
public sealed class InputGameController : SceneComponent
{
    private static InputGameController? _instance;

    private readonly List<ControlConfiguration> _elements = [];

    /// <summary>Controls of the running battle; null outside of a battle.</summary>
    [AliveOrNull]
    public static InputGameController? Controls => _instance.OrNull();

    /// <summary>Whether the battle is played with keyboard, mouse or gamepad. False while the player arranges the touch controls.</summary>
    public static bool IsKeyInput => World.Input.Device != InputDevice.Touch && Controls is not { CanConfigButton: true };

    /// <summary>Whether the player is arranging the controls. Meanwhile, they don't control the hero.</summary>
    public bool CanConfigButton { get; private set; }

    /// <summary>Whether the player has moved a control since the last save.</summary>
    public bool IsModified => _elements.Exists(static element => element.IsModified);

    private static PlayerLocalData LocalData => PlayerLocalData.Instance;

    /// <summary>Lets the player arrange the controls.</summary>
    public void ActiveControlConfiguration() => Init(canMove: true);

    /// <summary>Ends the arrangement of the controls. They work normally again.</summary>
    public void InactiveControlConfiguration() => Init(canMove: false);

    public void SaveControlConfiguration()
    {
        LocalData.AnyControlConfigurationElements = _elements.ConvertAll(static element => element.Save());
        LocalData.Save();
        Init(CanConfigButton);
    }

    /// <summary>Restores the default positions.</summary>
    public void ResetControlConfiguration()
    {
        LocalData.ResetControlConfiguration();
        LoadControlConfiguration();
        Init(CanConfigButton);
    }

    /// <summary>Restores the saved positions.</summary>
    public void LoadControlConfiguration()
    {
        foreach (var element in _elements) element.Load();
    }

    protected override void OnCreated()
    {
        _instance = this;
        Object.GetAllInChildren(_elements, includeInactive: true);
    }

    protected override void OnFirstFrame() => LoadControlConfiguration();

    private void Init(bool canMove)
    {
        CanConfigButton = canMove;
        foreach (var element in _elements) element.Init(canMove);
    }
}
