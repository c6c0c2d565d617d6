using System.Buffers.Binary;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Rondeva.Rooms;

/// <summary>One that this device is in, with the address that it has there.</summary>
sealed record Network(IPAddress Own, uint Mask)
{
    readonly uint bits = Bits(Own) & Mask;

    /// <summary>Reaches all who are there.</summary>
    public IPAddress Broadcast
    {
        get
        {
            Span<byte> all = stackalloc byte[sizeof(uint)];
            BinaryPrimitives.WriteUInt32BigEndian(all, bits | ~Mask);
            return new(all);
        }
    }

    public static uint Bits(IPAddress address)
    {
        Span<byte> bytes = stackalloc byte[16];
        address.TryWriteBytes(bytes, out _);
        return BinaryPrimitives.ReadUInt32BigEndian(bytes);
    }

    /// <summary>Another device there may have it.</summary>
    public bool Has(IPAddress address) => Mask != 0 && Bits(address) is var other && (other & Mask) == bits && other != (bits | ~Mask) && other != Bits(Own);

    /// <summary>None where the system doesn't tell, or a card vanishes at this very moment.</summary>
    public static List<Network> All()
    {
        try
        {
            return
            [
                .. from card in NetworkInterface.GetAllNetworkInterfaces()
                   where card.OperationalStatus == OperationalStatus.Up && card.NetworkInterfaceType != NetworkInterfaceType.Loopback
                   from own in card.GetIPProperties().UnicastAddresses
                   where own.Address.AddressFamily == AddressFamily.InterNetwork
                   select new Network(own.Address, Bits(own.IPv4Mask)),
            ];
        }
        catch (Exception fault) when (fault is NetworkInformationException or ArgumentException)
        {
            return [];
        }
    }
}
