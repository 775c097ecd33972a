namespace Eightfold;

/// <summary>Axis along which a timed force moves a unit.</summary>
public enum ForceAxis
{
    X,
    Y,
    Z,
}
