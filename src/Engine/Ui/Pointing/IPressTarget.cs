namespace Eightfold.Engine;

/// <summary>
/// Component that handles pointers which hover or press its element or one of its children. If several objects above
/// each other have such components, only those of the nearest object are notified.
/// </summary>
public interface IPressTarget
{
    void OnPointerEnter(Pointer pointer) { }

    void OnPointerLeave(Pointer pointer) { }

    void OnPress(Pointer pointer);

    /// <summary>
    /// Called when a press that began here ends: the pointer is released, starts to drag something else, or the object
    /// is deactivated.
    /// </summary>
    /// <param name="inside">Whether the pointer was released over the element, which makes a click.</param>
    void OnRelease(Pointer pointer, bool inside);
}
