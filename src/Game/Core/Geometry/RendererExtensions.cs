namespace Eightfold;

public static class RendererExtensions
{
    /// <summary>Whether any part of the renderer is in the camera's view. Always false for a renderer without bounds.</summary>
    public static bool IsInView(this Renderer renderer, Camera camera) => renderer.Bounds is { } bounds && camera.IsInView(bounds);
}
