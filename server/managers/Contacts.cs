namespace Vantrel.Server;

/// <summary>
/// The contact details with which the server's operator can reach managers, for instance when they have lost their
/// password. Managers give them voluntarily, and can delete them.
/// </summary>
sealed class Contacts(World world) : ICommandSource
{
    public const int Reward = 3;

    const int India = 1;
    const int LengthInIndia = 10;

    static readonly Dictionary<int, string> diallingCodes = new()
    {
        [12] = "+93",
        [2] = "+61",
        [3] = "+880",
        [4] = "+44",
        [India] = "+91",
        [11] = "+353",
        [153] = "+977",
        [5] = "+64",
        [6] = "+92",
        [7] = "+27",
        [8] = "+94",
        [9] = "+1",
        [10] = "+263",
    };

    /// <summary>
    /// Whether a manager should be asked for contact details: only on a server with an operator, and only once there is
    /// a password that the manager could forget.
    /// </summary>
    public bool AreMissing(Manager manager) =>
        world.Options.HasOperator && manager.PasswordHash != "" && !manager.Contact.IsAsked;

    public DashboardTask? TaskOf(Manager manager)
    {
        if (!AreMissing(manager))
            return null;
        return new()
        {
            Type = "CONTACT_DETAILS",
            CanWait = true,
            Title = "How can we reach you if you lose your password?",
            Glintcoins = Reward,
            IconPath = "Sprites/Dashboard/save_progress",
            PageName = PageNames.ContactDetails,
        };
    }

    /// <summary>
    /// The manager's contact details for the form. The default dialling code is that of the club's country.
    /// </summary>
    public ContactDetails DetailsOf(Manager manager)
    {
        var contact = manager.Contact;
        return new()
        {
            DiallingCode = contact.Code == "" ? diallingCodes[world.Clubs[manager.ClubId].CountryId] : contact.Code,
            MobileNumber = contact.Number,
            Email = contact.Email,
        };
    }

    /// <summary>
    /// Saves contact details, and pays a reward the first time. If neither a phone number nor an e-mail address is
    /// given, the old details are deleted.
    /// </summary>
    /// <returns>The message for the manager.</returns>
    public string Save(Manager manager, string code, string number, string email)
    {
        code = code.Trim();
        number = number.Trim();
        email = email.Trim();
        CheckDetails(code, number, email);

        bool isEmpty = number == "" && email == "";
        var contact = world.Managers.Edit(manager).Contact;
        bool earnsReward = !isEmpty && !contact.IsPaid;
        manager.Contact = new()
        {
            IsAsked = true,
            IsPaid = contact.IsPaid || earnsReward,
            Code = isEmpty ? "" : code,
            Number = number,
            Email = email,
        };
        if (earnsReward)
        {
            world.Bank.PayGlintcoins(manager, Reward, "Contact details added");
            return "Reward received!";
        }
        return isEmpty ? "Your contact details have been deleted." : "Saved!";
    }

    /// <exception cref="Refusal">The phone number or the e-mail address can't be right.</exception>
    static void CheckDetails(string code, string number, string email)
    {
        if (email != "" && !Names.IsEmail(email))
            throw new Refusal("Invalid e-mail ID", ResponseStatus.EmailRefused);
        bool isEmpty = number == "" && email == "";
        if (!isEmpty && code == diallingCodes[India] && number.Length != LengthInIndia)
            throw new Refusal(
                "Your mobile number is not valid for India (+91). Please change the country code or enter a valid number",
                ResponseStatus.PhoneNumberRefused
            );
        if (!IsNumber(code) || !IsNumber(number))
            throw new Refusal("Please enter a valid mobile number!");
    }

    public static bool IsNumber(string text) =>
        text.Length <= TextLimits.PhoneNumber
        && text.All(character => char.IsAsciiDigit(character) || character is '+' or ' ' or '-');

    public void Skip(Manager manager) => world.Managers.Edit(manager).Contact.IsAsked = true;

    public IEnumerable<OperatorCommand> Commands =>
        [
            new("contacts", "how managers can be reached", _ => ListContacts()),
            new("readers", "the addresses of those who want e-mails about the game", _ => ListReaders()),
        ];

    string ListContacts()
    {
        var lines = new List<string>();
        foreach (var manager in world.Managers)
        {
            var contact = manager.Contact;
            if (contact.Number != "" || contact.Email != "")
                lines.Add(Operator.ToSingleLine($"{manager.Name}: {contact.Code} {contact.Number} {contact.Email}"));
        }
        return lines.Count == 0
            ? "Nobody has left a number or an e-mail address."
            : string.Join(Environment.NewLine, lines);
    }

    string ListReaders()
    {
        var addresses = world
            .Managers.Where(manager => manager.Profile.Preferences.MailSubscription == 1)
            .Select(manager => manager.Contact.Email != "" ? manager.Contact.Email : manager.Email)
            .Where(address => address != "")
            .ToList();
        return addresses.Count == 0
            ? "Nobody wants e-mails about the game."
            : Operator.ToSingleLine(string.Join(", ", addresses));
    }
}

/// <summary>A manager's contact details.</summary>
sealed class ContactBook : IManagerData
{
    public bool IsAsked,
        IsPaid;
    public string Code = "";
    public string Number = "";
    public string Email = "";

    /// <summary>Contact details don't move with the club, as they were given to another operator.</summary>
    public IManagerData Import(ImportContext context) => new ContactBook();
}

sealed partial class Manager
{
    public ContactBook Contact = new();
}

sealed partial class World
{
    public Contacts Contacts => field ??= Component<Contacts>();
}
