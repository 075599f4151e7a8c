namespace Vantrel.Server;

/// <summary>
/// Slows down attempts to guess passwords. After a few wrong ones, each further attempt doubles the wait, both for the
/// address it comes from and for the account.
/// </summary>
sealed class PasswordGuesses(World world)
{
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
        long now = world.Clock.Unix;
        long wait = Math.Max(WaitFor(call.ClientKey), WaitFor(account));
        if (wait > 0)
            throw new Refusal($"Too many wrong passwords. Please try again in {Quantity.Of(wait, "second")}.");
        if (attempts.Count > MaxRemembered)
            ForgetOldAttempts(now);
        CountAttempt(call.ClientKey, MaxAddressWait);
        CountAttempt(account, MaxAccountWait);

        long WaitFor(string key)
        {
            long seconds = attempts.GetValueOrDefault(key).NextAt - now;
            // ignores longer waits, which are left over from a time when the system clock was wrong
            return seconds <= MaxAddressWait ? seconds : 0;
        }

        void CountAttempt(string key, int maxWait)
        {
            var (previousCount, lastAt, _) = attempts.GetValueOrDefault(key);
            int wrongCount = now - lastAt > ForgetAfter ? 1 : previousCount + 1;
            long nextWait = wrongCount < FreeTries ? 0 : 1L << Math.Min(wrongCount - FreeTries, 20);
            attempts[key] = (wrongCount, now, now + Math.Min(nextWait, maxWait));
        }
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
