namespace LocalServer;

/// <summary>What a server needs to know. Only the state folder and the tables have no default.</summary>
public sealed record ServerOptions
{
    /// <summary>Accounts, players and the signing key are kept here.</summary>
    public required string StateFolder { get; init; }

    /// <summary>The password-protected table file.</summary>
    public required string TableFile { get; init; }
    public string? TablePassword { get; init; }

    /// <summary>Key and IV of the packet cipher, the client's texts. No key: packets travel in the clear.</summary>
    public string? PacketKey { get; init; }
    public string? PacketIV { get; init; }

    /// <summary>Files offered to the update step, see <see cref="Backend.PatchFolder"/>.</summary>
    public string? PatchFolder { get; init; }

    /// <summary>The pictures that activities and other offers link to.</summary>
    public string? PosterFolder { get; init; }

    /// <summary>What is masked in the players' lines, with commas or line breaks between the words.</summary>
    public string ForbiddenWords { get; init; } = "";

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>0 takes a free port.</summary>
    public int Port { get; init; }

    /// <summary>Seed of every draw; null gives a new one at each start.</summary>
    public int? Seed { get; init; }

    public Population Population { get; init; } = Population.Lively;

    /// <summary>Whoever enters a server for the first time begins as a resident of this level would, with a stocked bag.</summary>
    public int? StartLevel { get; init; }

    /// <summary>The health rules hold: a visitor plays for an hour, a minor by day and not for long.</summary>
    public bool LimitsPlayTime { get; init; }

    /// <summary>Takes the server's few log lines. They never hold a token or a password.</summary>
    public Action<string>? Log { get; init; }

    /// <summary>Takes what should never happen: a route that crashed, a request that no route serves.</summary>
    public Action<string>? Error { get; init; }

    internal Game.Catalogue Catalogue { get; init; } = Game.Catalogue.Own;
}
