namespace Eightfold;

/// <summary>Current kind of movement of a unit.</summary>
public enum MoveKind
{
    Idle,
    Walk,
    Run,
    Slide,
    Jump,
    None,
}
