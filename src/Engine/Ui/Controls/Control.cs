namespace Eightfold.Engine;

/// <summary>Something that can be pressed, pointed at and chosen with keys.</summary>
public abstract class Control : SceneComponent
{
    /// <summary>Without, it is shown as switched off and reacts to nothing.</summary>
    public bool Interactable { get; set; } = true;

    public ControlState State { get; private protected set; }

    /// <summary>Chooses it for keys and gamepad.</summary>
    public void Focus() { }
}

public enum ControlState : byte { Normal, Hovered, Pressed, Disabled }
