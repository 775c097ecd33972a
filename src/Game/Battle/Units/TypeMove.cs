namespace Eightfold;

/// <summary>Current kind of movement of a unit.</summary>
public enum TypeMove
{
    Idle,
    Walk,
    Run,
    Slide,
    Jump,
    None,
}
