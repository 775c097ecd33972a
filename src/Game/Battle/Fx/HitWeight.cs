namespace Eightfold;

/// <summary>Strength of a hit. Determines its effect, pause and camera shake.</summary>
public enum HitWeight : byte { Light, Normal, Heavy }
