/*
 * Founds clubs for newcomers and opens and closes their managers' sessions. The constructor ties
 * each request to a handler, and a forgotten password is simply refused. SignUp and LogIn both end
 * in SignIn, which attaches the manager to the current call and returns the token that the client
 * must send from then on. LogOut undoes both for one token.
 */
using System.Security.Cryptography;
using System.Text;

namespace Vantrel.Server;

/// <summary>Signing up, in and out.</summary>
sealed class SessionArea : Area
{
    readonly Newcomers newcomers;

    public SessionArea(World world) : base(world)
    {
        newcomers = new(world);
        On(ApiHelper.initializeWithoutLeagueJoinUserAndMarkTutorialCompleted, SignUp);
        On(ApiHelper.loginUrl, LogIn);
        On(ApiHelper.logout, LogOut);
        On(ApiHelper.forgotPasswordUrl, () => throw new Refusal(
            "This server can't send mails, so it can't reset a password. Log in where you are still signed in, or ask whoever runs the server."));
    }

    _ResponseDataModel SignUp()
    {
        // A form that can't be read as a club is refused before anything is created.
        var record = Json.tryFromJSON<UserOfflineData>(call.Form["encrypted_user_offline_data"])
            ?? throw new Refusal("Your club has not arrived whole. Please try again!");

        // the answer to an earlier try may have been lost: the mark is forgotten when the manager first uses his token
        string mark = MarkOf(record);
        // A repeated try finds the manager already founded, so he gets a new token for the same
        // club instead of a second club.
        var manager = world.Managers.FirstOrDefault(manager => manager.FoundersMark == mark);
        if (manager == null) (manager = newcomers.TakeIn(record)).FoundersMark = mark;
        return new CompleteTutorialResponse { auth_token = SignIn(manager), assigned_league_id = world.Clubs[manager.ClubId].LeagueId };
    }

    /// <summary>By whom a club has been founded, and with which players: their names were drawn by chance.</summary>
    string MarkOf(UserOfflineData record)
    {
        // Ordinal sorting makes the mark independent of the order of players and of the server's
        // culture: device "d" with players "B" and "A" gives "d\nA\nB" before hashing.
        var names = record.players_list.Select(player => player.name).Order(StringComparer.Ordinal);
        string secret = string.Join('\n', names.Prepend(call.Form["device_id"]));
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));
    }

    _ResponseDataModel LogIn()
    {
        string email = call.Form["email"].Trim(), password = call.Form["password"];
        // An empty address finds nobody, even if there are managers without one.
        var manager = email == "" ? null
            : world.Managers.FirstOrDefault(manager => manager.Email.Equals(email, StringComparison.OrdinalIgnoreCase));
        // The hash is held in a local and compared again after the password check, so a login
        // fails if the password has been changed in the meantime.
        string hash = manager?.PasswordHash ?? "";
        if (!Aside(() => Passwords.Matches(password, hash)) || manager == null || manager.PasswordHash != hash)
            throw new Refusal("Wrong e-mail address or password!");

        var club = world.Clubs[manager.ClubId];
        return new LoginResponseData
        {
            auth_token = SignIn(manager), user_id = manager.id, username = manager.Name, team_id = club.id, team_name = club.Name,
        };
    }

    string SignIn(Manager manager)
    {
        call.Manager = world.Managers.Change(manager);
        return Session.Open(manager);
    }

    _ResponseDataModel LogOut(Manager manager)
    {
        // Only the session of the token in the query is closed.
        Session.Close(world.Managers.Change(manager), call.Query["auth_token"]);
        call.Manager = null;
        return new();
    }
}
