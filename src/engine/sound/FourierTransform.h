#pragma once
#include <complex>
#include <span>
#include <vector>

/// A fast Fourier transform of one size, scaled by 1/√size.
class FourierTransform {
public:
    explicit FourierTransform(size_t size); ///< a power of two, 4 at least

    /// In place, of real values: the zero frequency, half the sample rate, then real and imaginary part of every bin
    /// between them.
    void RealFFT(std::span<float> data) const;
    /// And back again.
    void InverseFFT(std::span<float> data) const;

private:
    std::span<std::complex<float>> Bins(std::span<float> data) const;
    void ComplexFFT(std::span<std::complex<float>> data) const;

    size_t size;
    std::vector<std::complex<float>> turns; ///< half a turn in size / 2 steps
    std::vector<unsigned> places;           ///< where each value goes before the first stage
};
