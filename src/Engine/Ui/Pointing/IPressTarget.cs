namespace Eightfold.Engine;

/// <summary>A component that wants to know of a pointer over its element or its children.</summary>
public interface IPressTarget
{
    void OnPointerEnter(Pointer pointer) { }

    void OnPointerLeave(Pointer pointer) { }

    void OnPress(Pointer pointer);

    /// <summary>The press that began here ends, or was taken over by a drag.</summary>
    /// <param name="inside">Still over the element: this makes a click.</param>
    void OnRelease(Pointer pointer, bool inside);
}
