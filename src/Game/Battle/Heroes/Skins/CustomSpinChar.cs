namespace Eightfold;

/// <summary>Default image for one slot of a character's skeleton.</summary>
public sealed class CustomSpinChar
{
    public string DefaultImg { get; set; } = "";

    public string TargetSlot { get; set; } = "";
}
