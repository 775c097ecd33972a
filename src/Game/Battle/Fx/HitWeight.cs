namespace Eightfold;

/// <summary>How hard a blow lands.</summary>
public enum HitWeight : byte { Light, Normal, Heavy }
