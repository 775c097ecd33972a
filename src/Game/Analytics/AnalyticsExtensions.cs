/*
 * Sends analytics events to the device's analytics service, pairing parameter names with values by
 * position.
 */
namespace Eightfold;

/// <summary>Logs analytics events.</summary>
public static class AnalyticsExtensions
{
    extension(AnalyticsEvent analyticsEvent)
    {
        // Values must follow the order of ParameterNames.
        public void LogEvent(params ReadOnlySpan<object> values) => analyticsEvent.Send(analyticsEvent.Name, values);

        /// <summary>Logs an event whose name ends in the given number.</summary>
        public void LogNumberedEvent(int number) => analyticsEvent.Send($"{analyticsEvent.Name}{number}", []);

        private void Send(string name, ReadOnlySpan<object> values)
        {
            // The names decide the length: with two names, a third value is ignored and a single
            // value throws. Numbered events pass no values, so theirs must be empty.
            var details = new (string, object)[analyticsEvent.ParameterNames.Length];
            for (var i = 0; i < details.Length; i++) details[i] = (analyticsEvent.ParameterNames[i], values[i]);
            World.Device.Services.Analytics.LogEvent(name, details);
        }
    }
}
