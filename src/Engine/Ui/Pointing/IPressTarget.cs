namespace Eightfold.Engine;

/// <summary>
/// A component that wants to know of a pointer over its element or its children. All such components of the nearest
/// object are told.
/// </summary>
public interface IPressTarget
{
    void OnPointerEnter(Pointer pointer) { }

    void OnPointerLeave(Pointer pointer) { }

    void OnPress(Pointer pointer);

    /// <summary>The press that began here ends, became a drag of something else, or lost its target.</summary>
    /// <param name="inside">Lifted over the element: this makes a click.</param>
    void OnRelease(Pointer pointer, bool inside);
}
