namespace Eightfold.Engine;

/// <summary>A shader with its values.</summary>
public sealed class Material { }
