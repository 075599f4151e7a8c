using System.Globalization;

namespace Vantrel.Server;

/// <summary>
/// The operations with which the game reports how it is used. The server's operator can have these events written to a
/// log.
/// </summary>
sealed class ReportsEndpoints : Endpoints
{
    public ReportsEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.LogEventOnServer).To(LogEvent);
        Map(ApiHelper.LogPurchaseEventOnServer).To((eventType, _, sku) => LogEvent($"{eventType} {sku}"));
        Map(ApiHelper.UpdateTutorialProgress).To(step => LogEvent($"FIRST_STEP {step}"));
        Map(ApiHelper.UpdateOnboardingStep).To(LogEvent);
        Map(ApiHelper.MarkTutorialSeen).To(MarkLessonSeen);

        // the server sends no reminders, so requests to schedule or cancel them have no effect
        ApiRequest<ApiResponse>[] ignoredRequests =
        [
            ApiHelper.ScheduleReminder("", 0, ""),
            ApiHelper.RescheduleReminder("", "", 0),
            ApiHelper.MarkReminderClicked("", ""),
            ApiHelper.CancelReminder(""),
        ];
        foreach (var request in ignoredRequests)
            Map(() => request).To(() => new());
    }

    /// <summary>Records that a lesson has been shown, so that other machines don't show it again.</summary>
    ApiResponse MarkLessonSeen(string lesson)
    {
        if (Call.Manager is { } manager && manager.Lessons.IsNew(lesson))
            World.Managers.Edit(manager).Lessons.Told.Add(lesson);
        return LogEvent(lesson);
    }

    ApiResponse LogEvent(string eventType)
    {
        // without a session, the request may still contain the manager's ID
        int managerId = Call.Manager?.Id ?? Call.Query.ReadNumber("user_id");
        string time = World.Options.Clock.GetUtcNow().ToString("u", CultureInfo.InvariantCulture);
        World.Options.LogEvent($"{time}\t{managerId}\t{Operator.ToSingleLine(eventType).TrimEnd()}");
        return new();
    }
}
