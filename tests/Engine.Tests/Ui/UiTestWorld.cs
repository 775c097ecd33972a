/*
 * Drives the engine's UI in tests as a player would, by scripted input and whole frames. The
 * constructor starts a TestWorld without real graphics and puts a root canvas in it, below which
 * elements are added. The input methods first change the scripted input, then run a frame so that
 * the UI reacts before the test goes on. Input set directly through the Input property takes
 * effect only with the next Step.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests;

/// <summary>A canvas in a test world, with methods to add elements and to use mouse, touches and keyboard.</summary>
public sealed class UiTestWorld : IDisposable
{
    private readonly TestWorld _world;

    public UiTestWorld(Vector2? windowSize = null)
    {
        _world = new TestWorld(new NullGraphics { WindowSize = windowSize ?? new Vector2(1920, 1080) });
        Root = SceneObject.CreateUi("screen").Add<Canvas>().Rect;
    }

    public UiTransform Root { get; }

    public ScriptedInput Input => _world.Input;

    public List<string> LoggedProblems => _world.LoggedProblems;

    /// <summary>Adds an element with an image and a component. Its area is relative to the centre of its parent.</summary>
    public T AddElement<T>(string name, Area area, Transform? parent = null, Action<T>? configure = null) where T : SceneComponent, new()
    {
        // The image is added before the component, so it already exists when configure runs.
        var element = AddElement(name, area, parent);
        element.Object.Add<Image>();
        return element.Object.Add(configure);
    }

    public UiTransform AddElement(string name, Area area, Transform? parent = null)
    {
        var element = (UiTransform)SceneObject.CreateUi(name, parent.OrNull() ?? Root).Transform;
        // With the pivot in the lower corner, AnchoredPosition is the area's minimum: Area(-300,
        // 0, 100, 100) spans x from -300 to -200.
        element.Pivot = Vector2.Zero;
        element.SizeDelta = area.Size;
        element.AnchoredPosition = area.Min;
        return element;
    }

    public void Step(int frames = 1) => _world.Step(frames);

    public void MoveTo(SceneComponent target, Vector2 offset = default)
    {
        // The offset is added after the conversion, so it is in screen units and ignores the
        // target's scale.
        var position = ScreenPositionOf(target) + offset;
        Input.MoveTo(position.X, position.Y);
        Step();
    }

    public void PressAt(SceneComponent target, int pointer = 0)
    {
        var position = ScreenPositionOf(target);
        Input.PressAt(position.X, position.Y, pointer);
        Step();
    }

    public void Lift()
    {
        Input.Lift();
        Step();
    }

    public void Click(SceneComponent target)
    {
        PressAt(target);
        Lift();
    }

    public void Tap(Key key)
    {
        // Press and release need a frame each, so a tap lasts two frames.
        Input.Hold(key);
        Step();
        Input.Release(key);
        Step();
    }

    public void Dispose() => _world.Dispose();

    private static Vector2 ScreenPositionOf(SceneComponent target)
    {
        var center = target.Rect.Area.Center;
        return Canvas.ToScreen(Vector2.Transform(center, target.Rect.ToWorld2D));
    }
}
