namespace Eightfold;

/// <summary>On-screen controls of the battle, with their saved positions.</summary>
public sealed class InputGameController : SceneComponent
{
    private static InputGameController? _instance;

    private readonly List<ControlConfiguration> _elements = [];

    /// <summary>Controls of the running battle; null outside of a battle.</summary>
    [AliveOrNull]
    public static InputGameController? Controls => _instance.OrNull();

    /// <summary>Whether the battle is played with keyboard, mouse or gamepad. False while the player arranges the touch buttons.</summary>
    public static bool IsKeyInput => World.Input.Device != InputDevice.Touch && Controls is not { CanConfigButton: true };

    /// <summary>Whether the player is arranging the controls. They do nothing else meanwhile.</summary>
    public bool CanConfigButton { get; private set; }

    public bool IsModified => _elements.Exists(static element => element.IsModified);

    private static PlayerLocalData LocalData => PlayerLocalData.Instance;

    public void ActiveControlConfiguration() => Init(canMove: true);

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
