namespace Eightfold.Engine;

/// <summary>Places the children from left to right.</summary>
public sealed class RowLayout() : LineLayout(mainAxis: 0);
