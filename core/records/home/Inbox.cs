namespace Vantrel.Core;

public sealed class NotificationPage : _ResponseDataModel
{
    public List<VantrelNotification> notifications = [];
    public bool has_more_notifications;
    public bool loading_more;
    public int last_notification_visit;
}

public sealed class MoreNotificationData : _ResponseDataModel
{
    public List<VantrelNotification> notifications = [];
    public bool has_more_notifications;
}

/// <summary>What other managers have asked for, and what the manager has asked of them.</summary>
public sealed class PendingRequestsData : _ResponseDataModel
{
    public List<LeagueSwitchRequest> league_switch_requests = [];
    public List<LeagueSwitchRequest> league_switch_requests_sent = [];
    public List<Challenge> requests = [];
    public List<Challenge> sent_requests = [];
    public List<BilateralSeries> bilateral_requests = [];
    public List<PointsDonationRequest> donation_requests = [];
    public bool faceboook_connected;
}

/// <summary>Another manager would like to swap league places.</summary>
public sealed class LeagueSwitchRequest : _ResponseDataModel
{
    public int id;
    public string username = "";
    public Team team = new();

    /// <summary>Glintcoins that he offers.</summary>
    public int credits;
}
