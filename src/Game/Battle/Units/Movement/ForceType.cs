namespace Eightfold;

/// <summary>The axis that a timed force pushes along.</summary>
public enum ForceType
{
    X,
    Y,
    Z,
}
