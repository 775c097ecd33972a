namespace Eightfold;

/// <summary>Analytics event.</summary>
/// <param name="Name">Event name for the analytics service. A number can be appended.</param>
/// <param name="ParameterNames">Parameter names, in the order in which their values are passed.</param>
public sealed record AnalyticsEvent(string Name, params string[] ParameterNames);
