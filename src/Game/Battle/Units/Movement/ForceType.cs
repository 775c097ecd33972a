namespace Eightfold;

/// <summary>Axis along which a timed force moves a unit.</summary>
public enum ForceType
{
    X,
    Y,
    Z,
}
