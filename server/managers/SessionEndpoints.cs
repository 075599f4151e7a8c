using System.Security.Cryptography;
using System.Text;

namespace Vantrel.Server;

/// <summary>The operations for signing up, logging in and logging out.</summary>
sealed class SessionEndpoints : Endpoints
{
    readonly ClubImporter importer;

    public SessionEndpoints(World world)
        : base(world)
    {
        importer = new(world);
        Map((DeviceForm device, string exportedClub) => ApiHelper.RegisterNewClub(device, exportedClub, false, 0))
            .To(
                (device, exportedClub) =>
                    SignUp(device, exportedClub, (record, known) => known ?? World.Newcomers.CreateManager(record))
            );
        Map((DeviceForm device, string exportedClub) => ApiHelper.RegisterPlayedClub(device, exportedClub))
            .To(ImportClub);
        Map(ApiHelper.LogIn).To(LogIn);
        Map(ApiHelper.LogOut).To(LogOut);
        Map(ApiHelper.ResetPassword)
            .To(email =>
                throw new Refusal(
                    "This server can't send e-mails. Give whoever runs it your e-mail address, and ask for a new password."
                )
            );
    }

    /// <param name="register">Creates the manager from the sign-up form. The second argument is the manager whom an
    /// earlier attempt has already created, or null if there is none.</param>
    RegistrationResponse SignUp(
        DeviceForm device,
        string exportedClub,
        Func<OfflineClubData, Manager?, Manager> register
    ) =>
        RunInBackground(
            () => Fields.ParseRecord<OfflineClubData>(exportedClub),
            record => FinishSignUp(device, record, register)
        );

    /// <summary>
    /// Imports a club from another server. The form can include a token for an account of a social network, with which
    /// the manager can then log in. Some servers require one.
    /// </summary>
    RegistrationResponse ImportClub(DeviceForm device, string exportedClub)
    {
        string facebookToken = Call.Form["fb_access_token"];
        string googleToken = Call.Form["google_access_token"];
        if (facebookToken != "")
            return ImportClubWithAccount(device, exportedClub, SocialNetwork.Facebook, facebookToken);
        if (googleToken != "")
            return ImportClubWithAccount(device, exportedClub, SocialNetwork.Google, googleToken);
        return World.Options.WelcomesGuests
            ? SignUp(device, exportedClub, ImportManager)
            : new() { Status = ResponseStatus.Guest, IsAccountRequired = true };
    }

    RegistrationResponse ImportClubWithAccount(DeviceForm device, string exportedClub, string network, string token)
    {
        var tokens = World.NetworkTokens;
        return AwaitExternal(
            () => tokens.OwnerOf(token, network),
            accountId => SignUp(device, exportedClub, (record, known) =>
                {
                    var manager = ImportManager(record, known);
                    World.NetworkAccounts.Connect(manager, network, accountId);
                    return manager;
                })
        );
    }

    /// <summary>
    /// Imports a club from another server, and applies for a league. If the response to an earlier attempt was lost,
    /// the manager already exists here, but may have gone on playing on the old server. The club is then imported
    /// again.
    /// </summary>
    Manager ImportManager(OfflineClubData record, Manager? known)
    {
        var manager = known ?? CreateRenamedManager(record);
        if (ClubExport.Parse(record.ExportedClubJson) is { } export)
            importer.Import(manager, export);
        World.Qualifiers.Apply(ClubOf(manager));
        return manager;
    }

    /// <summary>
    /// Creates a manager who already chose a name for themselves and their club elsewhere. If either is taken here, a
    /// number is appended.
    /// </summary>
    Manager CreateRenamedManager(OfflineClubData record)
    {
        var details = record.FoundingDetails;
        string name = World.Names.UniqueForManager(details.UserName);
        string clubName = World.Names.UniqueForClub(details.TeamName);
        bool isRenamed = name != details.UserName || clubName != details.TeamName;
        details.UserName = name;
        details.TeamName = clubName;
        var manager = World.Newcomers.CreateManager(record);
        if (isRenamed)
            World.Notices.Add(
                manager,
                "Your name, or your club's, was already taken here. You can choose another one in the settings.",
                PageNames.Settings
            );
        return manager;
    }

    RegistrationResponse FinishSignUp(
        DeviceForm device,
        OfflineClubData? record,
        Func<OfflineClubData, Manager?, Manager> register
    )
    {
        if (record == null)
            throw new Refusal("Your club couldn't be loaded. Please try again!");

        // if the response to an earlier attempt was lost, the manager already exists and still has this mark, which is
        // only removed when the game first uses its token
        string mark = MarkOf(record, device);
        var known = World.Managers.FirstOrDefault(manager => manager.FoundersMark == mark);
        var manager = register(record, known);
        if (known == null)
            World.SignupLimit.Count(Call);
        manager.FoundersMark = mark;
        World.NetworkAccounts.ConnectPending(device.DeviceId, manager);
        return new RegistrationResponse
        {
            AuthToken = SignIn(manager, Call, World),
            AssignedLeagueId = ClubOf(manager).LeagueId,
        };
    }

    /// <summary>
    /// Identifies the founding of a club by its device and time. If the time isn't known, the players' names are used,
    /// because they were drawn at random.
    /// </summary>
    static string MarkOf(OfflineClubData record, DeviceForm device)
    {
        IEnumerable<string> clubDetails =
            record.FoundedAt > 0
                ? [$"{record.FoundedAt}"]
                : record.PlayersList.Select(player => player.Name).Order(StringComparer.Ordinal);
        string secret = string.Join('\n', clubDetails.Prepend(device.DeviceId));
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));
    }

    LoginResponseData LogIn(DeviceForm device, string email, string password)
    {
        email = email.Trim();
        string account = email.ToUpperInvariant();
        var manager = email == "" ? null : World.ManagersByEmail[account].FirstOrDefault();
        string hash = manager?.PasswordHash ?? "";
        World.PasswordGuesses.BeginAttempt(Call, account);
        return RunInBackground(
            () => Passwords.Matches(password, hash),
            isRight =>
            {
                // the password may have been changed during the check
                if (!isRight || manager == null || manager.PasswordHash != hash)
                    throw new Refusal("Wrong e-mail address or password!");
                World.PasswordGuesses.ConfirmAttempt(Call, account);
                return LogIn(manager, Call, World);
            }
        );
    }

    /// <summary>Logs in a manager whose identity has been checked.</summary>
    public static LoginResponseData LogIn(Manager manager, Call call, World world)
    {
        var club = world.Clubs[manager.ClubId];
        return new()
        {
            AuthToken = SignIn(manager, call, world),
            UserId = manager.Id,
            UserName = manager.Name,
            TeamId = club.Id,
            TeamName = club.Name,
        };
    }

    static string SignIn(Manager manager, Call call, World world)
    {
        call.Manager = world.Managers.Edit(manager);
        world.ManagerUpdates.UpdatePresence(manager);
        return Session.Open(manager);
    }

    ApiResponse LogOut(Manager manager)
    {
        Session.Close(World.Managers.Edit(manager), Call.Query["auth_token"]);
        Call.Manager = null;
        return new();
    }
}
