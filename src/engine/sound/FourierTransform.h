#pragma once
#include <memory>
#include <span>

struct AVTXContext;

/// A fast Fourier transform for one size, scaled by 1/√size. Don't use the same object in two threads at once.
class FourierTransform {
public:
    explicit FourierTransform(size_t size); ///< a power of two, at least 4

    /// Transforms real values in place. The result starts with the bins for frequency 0 and for half the sample rate.
    /// The real and imaginary parts of all bins in between follow.
    void RealFFT(std::span<float> data) const;
    /// Reverses RealFFT.
    void InverseFFT(std::span<float> data) const;
    /// Transforms `size` complex values in place. Each is stored as its real part, followed by its imaginary part.
    void ComplexFFT(std::span<float> data) const;

private:
    size_t size;
    std::unique_ptr<AVTXContext, void (*)(AVTXContext*)> context;
    std::unique_ptr<float[], void (*)(void*)> from, to; ///< aligned, as the library requires
    void (*transform)(AVTXContext*, void*, void*, ptrdiff_t) = nullptr;
};
