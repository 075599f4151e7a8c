/*
 * Carries out the operator's rename command. Rename splits the arguments into a kind, the current
 * name and the new name, and passes both names to the method for that kind. That method looks up
 * the target, stores the new name and tells the manager concerned through Notify. Null means that
 * the arguments have the wrong form or an unknown kind, whereas a name that isn't found throws a
 * Refusal.
 */
namespace Vantrel.Server;

/// <summary>Lets the server's operator replace insulting names.</summary>
sealed class InsultingNames(World world) : ICommandSource
{
    public IEnumerable<OperatorCommand> Commands =>
        [new("rename KIND NAME: NEW", "replaces an insulting name; KIND is manager, club or player", Rename)];

    /// <param name="arguments">For example "club York Rats: York Rams".</param>
    string? Rename(string arguments)
    {
        // Only the first ": " separates, so the new name may contain another one, but the current
        // name can't.
        if (arguments.Split(": ", 2) is not [var kindAndName, var newName])
            return null;
        // The kind ends at the first space, so "club York Rats" gives "club" and "York Rats".
        if (kindAndName.Split(' ', 2) is not [var kind, var name])
            return null;
        string? storedName = kind switch
        {
            "manager" => RenameManager(name, newName),
            "club" => RenameClub(name, newName),
            "player" => RenamePlayer(name, newName),
            _ => null,
        };
        return storedName == null ? null : $"The {kind} {name} is now called {storedName}.";
    }

    /// <returns>The new name as it is stored.</returns>
    string RenameManager(string name, string newName)
    {
        var manager = world.Names.FindManager(name) ?? throw new Refusal("No manager here has that name.");
        // What the claim returns, not newName, is stored, announced and reported back.
        string storedName = world.Names.ClaimForManager(newName, manager, world.IsMember(manager));
        world.Managers.Edit(manager).Name = storedName;
        Notify(manager, "you", storedName);
        return storedName;
    }

    /// <inheritdoc cref="RenameManager"/>
    string RenameClub(string name, string newName)
    {
        var club = world.Names.FindClub(name) ?? throw new Refusal("No club here has that name.");
        string storedName = world.Names.ClaimForClub(newName, club);
        world.ClubRenaming.Rename(club, storedName);
        Notify(world.Managers[club.ManagerId], "your club", storedName);
        return storedName;
    }

    /// <summary>If several players have the name, the one to whom a manager has given it is renamed.</summary>
    /// <inheritdoc cref="RenameManager"/>
    string RenamePlayer(string name, string newName)
    {
        var player = world
            .Cricketers.Where(player => player.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
            .MaxBy(player => player.NamedAt)
            ?? throw new Refusal("No player here has that name.");
        // Only the first space splits the name: "Jo van Dyk" gives "Jo" and "van Dyk", and a
        // single word leaves the second part empty.
        string[] names = newName.Split(' ', 2);
        string storedName = Names.JoinForPlayer(names[0], names.ElementAtOrDefault(1) ?? "");
        world.Cricketers.Edit(player).Name = storedName;
        // A player whose club isn't found is still renamed, but nobody is notified.
        if (world.Clubs.Find(player.ClubId) is { } club)
            Notify(world.Managers[club.ManagerId], "one of your players", storedName);
        return storedName;
    }

    void Notify(Manager manager, string whom, string newName) =>
        world.Notices.Add(manager, $"Whoever runs this server has given {whom} a new name: {newName}.");
}
