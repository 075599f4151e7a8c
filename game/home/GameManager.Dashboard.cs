namespace Vantrel.Game;

/// <summary>
/// The dashboard document: what the server has last said of the club. Home is shown from it at once, before there is
/// anything newer.
/// </summary>
public sealed partial class GameManager
{
    const string DashboardDocument = "dashboard_data";

    /// <summary>2 once home has been seen in this run of the game.</summary>
    public int current_session { get; set; } = -1;

    /// <summary>The side menu has been opened in this run of the game.</summary>
    public bool dashboard_refreshed { get; set; }

    /// <summary>The document as it is stored; each call reads it anew.</summary>
    public DashboardData? dashboard_data => Json.tryFromJSON<DashboardData>(preferences.getString(DashboardDocument));

    /// <summary>Keeps a new document as the server has written it. One that can't be read changes nothing, and the answer is null.</summary>
    public DashboardData? keepDashboard(string document)
    {
        var data = Json.tryFromJSON<DashboardData>(document);
        if (data != null) preferences.setString(DashboardDocument, document);
        return data;
    }

    /// <summary>Changes the document as it is now: it may be newer than the one that a page has read.</summary>
    public void patchDashboard(Action<DashboardData> change)
    {
        if (dashboard_data is not { } data) return;
        change(data);
        preferences.setString(DashboardDocument, data.encodeToJSON());
    }
}
