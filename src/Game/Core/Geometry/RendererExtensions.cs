namespace Eightfold;

public static class RendererExtensions
{
    /// <summary>Whether any of it lies in the picture of the camera; what has no size never does.</summary>
    public static bool CheckVisible(this Renderer renderer, Camera camera) => renderer.Bounds is { } bounds && camera.IsInView(bounds);
}
