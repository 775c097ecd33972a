namespace Eightfold;

/// <summary>The covers that stand outside the panels' way, by the names of their templates.</summary>
public enum IgnoreSystemPanelType { None, WaitingOpCode, WaitingReLogin }
