namespace Eightfold.Engine;

/// <summary>The collision layers by name and number, and who meets whom.</summary>
public sealed class Layers { }
