namespace Eightfold;

/// <summary>How a unit gets about now.</summary>
public enum TypeMove
{
    Idle,
    Walk,
    Run,
    Slide,
    Jump,
    None,
}
