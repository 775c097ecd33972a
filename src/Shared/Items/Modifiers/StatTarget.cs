namespace Eightfold;

/// <summary>Whose stat a line of damage goes by.</summary>
public enum StatTarget
{
    None = -1,
    Self,
    Other,
}
