namespace Vantrel.Server;

/// <summary>What the versions of the game have brought, and what managers are told about it. The latest stand first.</summary>
static class News
{
    public static readonly AppUpdate[] Updates =
    [
        new()
        {
            id = 1,
            // the game offers to update itself to any that is higher
            version_code = 283,
            version_name = "1.0",
            message = "<p>The first version:</p><ul>"
                + "<li>Found a club with a crest, a jersey and players of your own.</li>"
                + "<li>Play in a league of ten clubs, with promotion and relegation.</li>"
                + "<li>Steer five-over matches yourself, and climb the ladder.</li></ul>",
        },
    ];

    public static readonly Announcement[] Announcements =
    [
        new() { date = "23 December 2026", content = "<p>The five-over ladder is open. Your first wins of each day are paid best.</p>" },
        new() { date = "22 December 2026", content = "<p>Vantrel begins: a hundred clubs play in seven divisions, and one of them can be yours.</p>" },
    ];
}
