/*
 * Sends an AnalyticsEvent to the device's analytics service: both public methods settle the
 * event's name, then Tell pairs the values with ParameterNames by position.
 */
namespace Eightfold;

/// <summary>Logs analytics events.</summary>
public static class Noting
{
    extension(AnalyticsEvent happening)
    {
        public void Note(params ReadOnlySpan<object> values) => happening.Tell(happening.Name, values);

        /// <summary>Logs an event whose name ends in a number.</summary>
        public void NoteOf(int number) => happening.Tell($"{happening.Name}{number}", []);

        private void Tell(string name, ReadOnlySpan<object> values)
        {
            var details = new (string, object)[happening.ParameterNames.Length];
            // Too few values throw an IndexOutOfRangeException; surplus ones are dropped.
            for (var i = 0; i < details.Length; i++) details[i] = (happening.ParameterNames[i], values[i]);
            World.Device.Services.Analytics.LogEvent(name, details);
        }
    }
}
