using System.Numerics;

namespace Eightfold.Tests;

/// <summary>A test scene that only has the canvas for menu panels.</summary>
public sealed class MenuScene : IDisposable
{
    private readonly GameWorld _world = new();

    public MenuScene()
    {
        World.Assets.Register(typeof(MenuScene).Assembly);
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        World.Assets.Template("ui/menu/main_canvas")!.Create();
        Panels = MainMenuCanvas.Instance!.Panels;
    }

    public ScriptedInput Input => _world.Input;

    public PanelManager Panels { get; }

    public PopupManager Popups => PopupManager.Instance;

    public List<string> LoggedProblems => _world.LoggedProblems;

    /// <summary>Names of the open panels, in the order of their enum.</summary>
    public string OpenPanels => string.Join(' ', Enum.GetValues<PanelType>().Where(type => Panels.FindCreatedPanel(type) is { IsOpened: true }));

    /// <summary>Creates a panel of this type that records its calls.</summary>
    public DiaryPanel AddTestPanel(PanelType type)
    {
        Template.FromText("<object anchor='fill'><ShowHideAnimation /><DiaryPanel /></object>", $"ui/main_panel/{type}");
        return Panels.GetOrCreatePanelAs<DiaryPanel>(type)!;
    }

    /// <summary>Finds the active components below an object, in the order of the hierarchy.</summary>
    public static List<T> FindActive<T>(SceneObject root) where T : class
    {
        var found = new List<T>();
        root.GetAllInChildren(found);
        return found;
    }

    /// <summary>Returns the control that a click on a graphic would press.</summary>
    /// <param name="offset">From the centre of the graphic.</param>
    public static Control? ControlAt(Graphic graphic, Vector2 offset = default) =>
        World.Pointers.GraphicAt(Canvas.ToScreen(Vector2.Transform(graphic.Rect.Area.Center + offset, graphic.Rect.ToWorld2D)))?.Object.GetInParents<Control>();

    public void Step(int frames = 1) => _world.Step(frames);

    /// <summary>Moves the mouse to the centre of an element, and holds its button there.</summary>
    public void PressAt(SceneComponent element)
    {
        var center = Canvas.ToScreen(Vector2.Transform(element.Rect.Area.Center, element.Rect.ToWorld2D));
        Input.PressAt(center.X, center.Y);
        Step();
    }

    public void Press(Key key) => _world.Press(key, 2, framesAfterRelease: 2);

    public void Dispose() => _world.Dispose();
}
