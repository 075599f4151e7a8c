namespace Vantrel.Server;

/// <summary>
/// Slows down attempts to guess passwords. After a few wrong ones, each further attempt doubles the wait, both for the
/// address it comes from and for the account.
/// </summary>
sealed class PasswordGuesses(World world)
{
    /// <summary>The number of wrong passwords after which managers have to wait.</summary>
    const int FreeTries = 5;
    const int ForgetAfter = WorldClock.Hour;
    const int MaxRemembered = 100_000;

    /// <summary>
    /// The longest waits after wrong passwords, in seconds. An account's is short, so that strangers can't lock its
    /// manager out for long.
    /// </summary>
    const int MaxAccountWait = 60;
    const int MaxAddressWait = WorldClock.Hour / 4;

    readonly Dictionary<string, (int WrongCount, long LastAt, long NextAt)> attempts = [];

    /// <summary>
    /// Counts an attempt as wrong until <see cref="ConfirmAttempt"/> is called, so that simultaneous requests can't
    /// bypass the wait.
    /// </summary>
    public void BeginAttempt(Call call, string account)
    {
        long wait = Math.Max(WaitFor(call.ClientKey), WaitFor(account));
        if (wait > 0)
            throw new Refusal($"Too many wrong passwords. Please try again in {Quantity.Of(wait, "second")}.");
        if (attempts.Count > MaxRemembered)
            ForgetOldAttempts(world.Clock.Unix);
        CountAttempt(call.ClientKey, MaxAddressWait);
        CountAttempt(account, MaxAccountWait);
    }

    /// <summary>The seconds until the next attempt is allowed, or 0 or less if it is allowed now.</summary>
    long WaitFor(string key)
    {
        long seconds = attempts.GetValueOrDefault(key).NextAt - world.Clock.Unix;
        // ignores longer waits, which are left over from a time when the system clock was wrong
        return seconds <= MaxAddressWait ? seconds : 0;
    }

    void CountAttempt(string key, int maxWait)
    {
        long now = world.Clock.Unix;
        var (previousCount, lastAt, _) = attempts.GetValueOrDefault(key);
        int wrongCount = now - lastAt > ForgetAfter ? 1 : previousCount + 1;
        attempts[key] = (wrongCount, now, now + Math.Min(WaitAfter(wrongCount), maxWait));
    }

    /// <summary>The seconds to wait after a number of wrong passwords. Each one doubles them.</summary>
    static long WaitAfter(int wrongCount)
    {
        // more than any limit, and low enough not to overflow
        const int MaxDoublings = 20;
        return wrongCount < FreeTries ? 0 : 1L << Math.Min(wrongCount - FreeTries, MaxDoublings);
    }

    void ForgetOldAttempts(long now)
    {
        foreach (var (key, attempt) in attempts)
            if (now - attempt.LastAt > ForgetAfter)
                attempts.Remove(key);
    }

    /// <summary>
    /// Called when a password was right. Earlier wrong attempts from the same address still count, so that nobody can
    /// guess faster by logging in to their own account in between.
    /// </summary>
    public void ConfirmAttempt(Call call, string account)
    {
        attempts.Remove(account);
        if (attempts.TryGetValue(call.ClientKey, out var attempt))
            attempts[call.ClientKey] = attempt with { WrongCount = attempt.WrongCount - 1, NextAt = 0 };
    }
}

sealed partial class World
{
    public PasswordGuesses PasswordGuesses => field ??= Component<PasswordGuesses>();
}
