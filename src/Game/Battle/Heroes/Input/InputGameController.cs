namespace Eightfold;

/// <summary>The controls of the battle, and where the player wants them.</summary>
public sealed class InputGameController : SceneComponent
{
    private static InputGameController? _controls;

    private readonly List<ControlConfiguration> _elements = [];

    /// <summary>Those of the running battle, or null.</summary>
    [AliveOrNull]
    public static InputGameController? Controls => _controls.OrNull();

    /// <summary>The battle is fought with keys; while buttons are moved, those for fingers are seen.</summary>
    public static bool IsByKeys => World.Input.Device != InputDevice.Touch && Controls is not { CanConfigButton: true };

    /// <summary>They are being moved, and do nothing else.</summary>
    public bool CanConfigButton { get; private set; }

    public bool IsModified => _elements.Exists(static element => element.IsModified);

    private static PlayerLocalData Local => PlayerLocalData.Instance;

    public void ActiveControlConfiguration() => Init(canMove: true);

    public void InactiveControlConfiguration() => Init(canMove: false);

    public void SaveControlConfiguration()
    {
        Local.AnyControlConfigurationElements = _elements.ConvertAll(static element => element.Save());
        Local.Save();
        Init(CanConfigButton);
    }

    /// <summary>Back to where they lay before the player moved any.</summary>
    public void ResetControlConfiguration()
    {
        Local.ResetControlConfiguration();
        LoadControlConfiguration();
        Init(CanConfigButton);
    }

    /// <summary>What wasn't saved is forgotten.</summary>
    public void LoadControlConfiguration()
    {
        foreach (var element in _elements) element.Load();
    }

    protected override void OnCreated()
    {
        _controls = this;
        Object.GetAllInChildren(_elements, includeInactive: true);
    }

    protected override void OnFirstFrame() => LoadControlConfiguration();

    private void Init(bool canMove)
    {
        CanConfigButton = canMove;
        foreach (var element in _elements) element.Init(canMove);
    }
}
