namespace Eightfold;

/// <summary>Analytics event.</summary>
/// <param name="Name">Name for the analytics service. For some events, a number is appended.</param>
/// <param name="ParameterNames">Parameter names, in the order in which their values are passed.</param>
public sealed record AnalyticsEvent(string Name, params string[] ParameterNames);
